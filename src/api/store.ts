export const getStore = {}
