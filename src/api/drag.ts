export const getDrag = {}
