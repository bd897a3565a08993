export const getForm = {}
