export const getMarket = {}
