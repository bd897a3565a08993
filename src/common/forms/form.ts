import { computed, type InjectionKey, inject, provide, type Ref, shallowRef, watch } from 'vue'
import { glide } from '@/common/phone/motion'
import { usePage } from '@/engine'

const newForm = () => ({
  /** The row that a check has found wrong, until it is right. */
  fault: shallowRef<{ row?: string; text: string }>(),
  /** What it still waits for, such as uploads: asked at each tap. Submits stop when one answers false. */
  pending: new Set<() => Promise<boolean>>(),
})
const formKey: InjectionKey<ReturnType<typeof newForm>> = Symbol('form')

/** What is typed on a page is one form, and what is typed in each pop-up above it another. */
export const useForm = () => inject(formKey, undefined) ?? usePage().shared(newForm)
export const beginForm = () => provide(formKey, newForm())

/** What a check has found wrong with the row of this name: the user is led there. */
export function useFault(row: Readonly<Ref<HTMLElement | null>>, name: () => string | undefined) {
  const { fault } = useForm()
  const wrong = computed(() => (name() && fault.value?.row === name() ? fault.value?.text : ''))
  watch(wrong, (text) => text && row.value?.scrollIntoView({ block: 'center', behavior: glide() }), { flush: 'post' })
  return wrong
}
