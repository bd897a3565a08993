import type { Id } from '@/domain/record'
import { post } from './request'

/** A customer looks at a product that somebody has shared. */
interface ProductVisit {
  pid: Id
  /** The merchant; 0 is the platform's own shop. */
  sid: Id
  tshare: string
  is_im: 0
  is_ask: 0
  is_msg: 0
  is_store: 0
}
/** The same for an article. */
interface NewsVisit {
  nid: Id
  tshare: string
}

/** Tells those who share what their customers look at. The reader is told of no failure. */
export const getDrag = {
  /** Begins a visit; 0: it is not followed. */
  submitProductDragAdd: post<ProductVisit>('/mobile/drag/come', 'raw').gives(0),
  /** The visit goes on. */
  submitProductDragKeep: post<ProductVisit>('/mobile/drag/come_over', 'raw'),
  submitNewsDragAdd: post<NewsVisit>('/mobile/drag/come_news', 'raw').gives(0),
  submitNewsDragKeep: post<NewsVisit>('/mobile/drag/come_over_news', 'raw'),

  // ---- figures for the merchant centre

  /** How often what the user shares was opened: ever, today, yesterday. */
  getDragSupplierInfo: post('/mobile/drag/databoard').gives({ num_1: 0, num_2: 0, num_3: 0 }),
  /** The same day by day, the newest last. */
  getDragSupplierLine: post('/mobile/drag/hit_week').gives({ day: [''], num: [0] }),
}
