export const getOa = {}
