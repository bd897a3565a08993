import { post } from './request'

export const getOa = {
  /** Something of the office was passed on. */
  getForward: post('/mobile/oa/forward'),
}
