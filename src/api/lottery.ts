import { type Id, maybe } from '@/domain/record'
import { type Paging, post } from './request'

const lottery = {
  id: 0,
  title: '',
  title_sub: '',
  piclink: '',
  /** The points that one draw costs. */
  money: '',
}
/** A draw for points; `content` is markup. */
export const lotteryInfo = { ...lottery, content: '', pro: [{ id: 0, title: '', piclink: '' }] }
/** The same in a list, with how often it was drawn. */
export const lotteryRow = { ...lottery, number: 0 }

/** What a draw has brought. */
export const drawRecord = {
  /** The lottery's name. */
  fid_cn: '',
  /** 1: won. */
  status: 0,
  /** 0: funds, 1: a coupon, 2: a product. */
  types: 0,
  /** The fund, and what came to it. */
  account: '',
  win_money: '',
  /** What the draw has cost, in points. */
  money: '',
  piclink: '',
  title: '',
  pid: 0,
  created_time: 0,
}

export const getLottery = {
  getNineLotteryIndex: post('/mobile/flip_game/index'),
  getNineLotteryInfo: post<{ id: Id }>('/mobile/flip_game/info').gives(lotteryInfo),
  getNineLotteryList: post<Paging & { title?: string }>('/mobile/flip_game/lists').gives([lotteryRow]),
  /** `status` 1: those that have won something, 0: the others. */
  getNineLotteryRecord: post<Paging & { status: number }>('/mobile/flip_game/my_lists').gives([drawRecord]),
  /** Draws at once, and answers the prize, if there is one. */
  startNineLottery: post<{ id: Id }>('/mobile/flip_game/save').gives(maybe({ id: 0, title: '', types: 0 })),
}
