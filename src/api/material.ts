export const getMaterial = {}
