export const getErrand = {}
