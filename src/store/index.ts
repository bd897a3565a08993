/** What pages share, and the functions that change it. */
export { cartItem } from '@/api/product'
export { userAddress } from '@/api/user'
export * from './cart'
export * from './messages'
export * from './notices'
export * from './settings'
export { $uStore, position, store } from './state'
export { setTheme } from './theme'
