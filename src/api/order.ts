export const getOrder = {}
