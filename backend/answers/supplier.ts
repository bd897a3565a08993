import { getSupplier } from '@/api/supplier'
import { answers } from '../core'

export default answers(getSupplier, { supplierVoice: () => '' })
