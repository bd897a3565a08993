export const getReceiving = {}
