export const getTrends = {}
