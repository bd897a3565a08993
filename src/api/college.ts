export const getCollege = {}
