/** What the messages of couriers are about. */
import type { mailInfo } from '@/api/order'
import { isSigned } from '@/domain/parcel'

type Trace = (typeof mailInfo)['Traces'][number]

/** Speaks of the handing over, yet it is still to come or didn't come about. */
const NOT_SIGNED = /(准备|待|请|未|拒|无法|尽快|及时|退[货回件]?)[^，。；]{0,4}签收/

/** By the message's own code where it has one, else by its words. */
export const titleOf = ({ Action, AcceptStation }: Pick<Trace, 'Action' | 'AcceptStation'>) =>
  (Action ? isSigned(Action) : AcceptStation.includes('签收') && !NOT_SIGNED.test(AcceptStation)) ? '已签收' : '配送中'

const STEPS = ['已揽收', '已打包', '已收入', '已发出']
/** Messages about parcels of the supply chain have no code. */
export const supplyTitleOf = (message: string) =>
  STEPS.find((step) => message.includes(step)) ?? titleOf({ Action: '', AcceptStation: message })
