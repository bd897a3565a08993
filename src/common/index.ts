/** What pages call. */
export * from './lists'
export * from './notices'
export * from './popups'
export * from './records'
export * from './submits'
export * from './tools'
