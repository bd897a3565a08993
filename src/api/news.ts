export const getNews = {}
