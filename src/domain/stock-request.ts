/** Goods on their way between a store and the headquarters. */

/** How far a request is. */
export const REQUEST = { asked: 0, approved: 1, refused: 2, sent: 3, received: 4 } as const
const { asked, approved, refused, sent, received } = REQUEST

export const REQUEST_TEXTS: Record<number, string> = {
  [asked]: '申请中',
  [approved]: '已审核',
  [refused]: '被驳回',
  [sent]: '已发货',
  [received]: '已收货',
}

interface Request {
  /** 1: back to the headquarters. */
  types: number
  is_check: number
}
export const requestKind = ({ types }: Pick<Request, 'types'>) => (types === 1 ? '退货' : '补货')

/** What the store does next; nothing while it is the headquarters' turn, and in the end. */
export function requestStep({ types, is_check }: Request): 'withdraw' | 'send' | 'receive' | undefined {
  if (is_check === asked) return 'withdraw'
  if (types === 1) return is_check === approved ? 'send' : undefined
  return is_check === sent ? 'receive' : undefined
}
