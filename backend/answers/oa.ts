import { getOa } from '@/api/oa'
import { answers } from '../core'

answers(getOa, { getForward: () => '' })
