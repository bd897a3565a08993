import { getQw } from '@/api/qw'
import { answers, refuse } from '../core'

answers(getQw, { power_qw_login: () => refuse('授权码无效') })
