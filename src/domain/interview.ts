/** How an invitation to an interview goes on. */
import { type Id, same } from './record'

/** What its states are called, from 0 on. */
export const INTERVIEW_STATES = ['待确认', '待面试', '已完成', '已取消', '已拒绝']

/** What each side can make of it, the wanted one last. */
const MOVES = [
  { by: 'seeker', from: 0, to: '4', name: '拒绝面试' },
  { by: 'seeker', from: 0, to: '1', name: '同意面试' },
  { by: 'company', from: 1, to: '3', name: '取消面试' },
  { by: 'company', from: 1, to: '2', name: '签到完成' },
] as const
export const interviewMoves = (by: 'seeker' | 'company', state: Id) =>
  MOVES.filter((move) => move.by === by && same(move.from, state))
