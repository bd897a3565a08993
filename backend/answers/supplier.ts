import { getSupplier } from '@/api/supplier'
import { answers } from '../core'

answers(getSupplier, { supplierVoice: () => '' })
