export const getCrm = {}
