/** What pages share, and the functions that change it. */

export { userAddress } from '@/api/user'
export { cartItem } from '@/domain/cart'
export * from './cart'
export * from './messages'
export * from './settings'
export { $uStore, forgetUser, position, store } from './state'
export { setTheme } from './theme'
export * from './unread'
