export const getLottery = {}
