import type { Path } from '@/engine'
import { routes } from '@/routes'

/** What a picture says to those who don't see it: its own title, or that of the page which it opens. */
export const nameOfLink = ({ title = '', links = '' }) =>
  title || routes[links.trim().split('?')[0] as Path]?.title || '查看详情'
