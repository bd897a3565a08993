export const getCityinfo = {}
