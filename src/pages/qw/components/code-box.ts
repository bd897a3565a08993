import type { qwPosters } from '@/api/qw'

/** Where the code lies on a poster as wide as the page. */
export function codeBox({ left, top, width, hight }: (typeof qwPosters)['lists'][number]) {
  const part = (units: number) => `${units / 3.75}cqw`
  return { left: part(left), top: part(top), width: part(width), height: part(hight) }
}
