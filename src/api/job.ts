export const getJob = {}
