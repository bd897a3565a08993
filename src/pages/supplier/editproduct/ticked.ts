import { computed, ref, watch } from 'vue'
import type { LoadedRecord } from '@/common'
import { combine, type SkuRow, type SpecNode, tickedIn } from '@/domain/sku-rows'
import type { Skus } from './form'

/** What is ticked in the chosen template, and the rows that follow from it. */
export function useTicked(skus: Skus, templates: LoadedRecord<SpecNode[]>) {
  const sku_id = ref(skus.sku_id)
  const template = computed(() => templates.record.find(({ id }) => id === sku_id.value))
  const ids = ref(skus.values.map(({ id }) => id))
  const ticked = computed(() => tickedIn(template.value, ids.value))
  /** Pictures of values, by their ids. */
  const looks = ref(Object.fromEntries(skus.values.map(({ id, piclink }) => [id, piclink])))
  const rows = ref<SkuRow[]>(skus.sku_id ? skus.sku_json.map((row) => ({ ...row })) : [])

  /** All that has been typed, so that nothing is lost by a slip of the finger. */
  const gone = new Map<string, SkuRow>()
  const keep = () => {
    for (const row of rows.value) gone.set(row.iden, row)
  }
  watch(ticked, (now) => {
    keep()
    rows.value = combine(now, rows.value, gone)
  })

  /** What was ticked in the templates that were chosen before. */
  const before = new Map<number, number[]>()
  /** Chooses a template; 0: a single specification. */
  function use(id: number) {
    if (id === sku_id.value) return
    before.set(sku_id.value, ids.value)
    keep()
    rows.value = []
    sku_id.value = id
    ids.value = before.get(id) ?? []
  }

  const single = skus.sku_json.filter(({ iden }) => !iden)
  const chosen = (): Skus => ({
    sku_id: sku_id.value,
    sku_json: sku_id.value ? rows.value : single,
    values: ticked.value.flat().map((value) => ({ ...value, piclink: looks.value[value.id] ?? '' })),
  })
  return { sku_id, template, ids, looks, rows, use, chosen }
}
