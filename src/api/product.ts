export const getProduct = {}
