export const getLesson = {}
