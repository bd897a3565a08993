export const getDz = {}
