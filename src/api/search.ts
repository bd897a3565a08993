import { get } from './request'

export const getSearch = get('/http/search')
