export const getDelivery = {}
