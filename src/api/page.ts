export const getPage = {}
