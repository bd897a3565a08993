import { computed, ref } from 'vue'
import { getSupplier, type SupplierShopCate } from '@/api/supplier'
import { useRecord } from '@/common'

const below = (all: SupplierShopCate[], cate: number) => all.find(({ id }) => id === cate)?.z ?? []

/**
 * A merchant's own categories on three levels: a strip, a column beside the products, and a strip above them. 0 is none,
 * or all; whoever opens one of the first level stands before the first one below it.
 */
export function useShelves(id: string) {
  const cates = useRecord(() => getSupplier.getSupplierShopCate({ id, types: 1 }))
  const chosen = ref({ first: 0, second: 0, third: 0 })
  const column = computed(() => below(cates.record, chosen.value.first))
  const strip = computed(() => below(column.value, chosen.value.second))

  const first = computed({
    get: () => chosen.value.first,
    set: (first) => {
      chosen.value = { first, second: below(cates.record, first)[0]?.id ?? 0, third: 0 }
    },
  })
  const second = computed({
    get: () => chosen.value.second,
    set: (second) => {
      chosen.value = { first: first.value, second, third: 0 }
    },
  })
  const third = computed({
    get: () => chosen.value.third,
    set: (third) => {
      chosen.value = { ...chosen.value, third }
    },
  })
  /** The deepest one that is chosen. */
  const cate = computed(() => third.value || second.value || first.value)

  return { cates, column, strip, first, second, third, cate }
}
