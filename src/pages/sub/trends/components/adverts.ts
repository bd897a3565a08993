import { computed, ref, shallowRef, watch } from 'vue'
import { getTrends, type trendsAdver } from '@/api/trends'
import { type Id, same } from '@/domain/record'

type Advert = typeof trendsAdver

/** The advert that stands after a row: one follows every `every` posts, in order, and none ends the list. */
export const advertAfter = (row: number, rows: number, every: number, held: readonly Advert[]) =>
  every >= 1 && (row + 1) % every === 0 && row + 1 < rows ? held[(row + 1) / every - 1] : undefined

/** More are asked for when posts are added and the ones at hand don't suffice. */
export const wantsMore = (rows: number, every: number, held: number) =>
  every < 0 || (every >= 1 && Math.ceil(rows / every) > Math.max(held, 1))

/** The adverts between the posts of a list; they stay when other posts are shown. */
export function useAdverts(rows: () => readonly { id: Id }[]) {
  /** The post that was on top at first. Those that others write above it meanwhile push no advert into what is read. */
  const first = computed<Id | undefined>((before) =>
    rows().some(({ id }) => same(id, before)) ? before : rows()[0]?.id,
  )
  const above = computed(() =>
    Math.max(
      rows().findIndex(({ id }) => same(id, first.value)),
      0,
    ),
  )
  const below = () => rows().length - above.value

  const held = shallowRef<Advert[]>([])
  /** Not known yet. */
  const every = ref(-1)
  watch(
    below,
    async (count, before = 0) => {
      if (count <= before || !wantsMore(count, every.value, held.value.length)) return
      const { code, result } = await getTrends.getTrendsAdver.quietly()
      if (code !== 200) return
      every.value = Math.max(result.number, 0)
      held.value = [...held.value, ...result.ads]
    },
    { immediate: true },
  )
  return (row: number) => advertAfter(row - above.value, below(), every.value, held.value)
}
