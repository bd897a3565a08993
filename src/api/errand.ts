import type { Id } from '@/domain/record'
import { post } from './request'

export const getErrand = {
  cancelOrder: post<{ id: Id; cancel_remark: string }>('/mobile/run/close_order').gives(''),
}
