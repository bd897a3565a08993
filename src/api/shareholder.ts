export const getShareholder = {}
