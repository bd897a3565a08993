/** What pages call. */

export * from './forms/submits'
export * from './forms/toggles'
export * from './lists/lists'
export * from './lists/records'
export * from './lists/rows'
export * from './popups/popups'
export * from './popups/toasts'
export * from './tools'
