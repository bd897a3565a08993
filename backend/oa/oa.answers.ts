import { getOa } from '@/api/oa'
import { answers } from '~/core'

export default answers(getOa, { getForward: () => '' })
