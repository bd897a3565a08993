export const getChain = {}
