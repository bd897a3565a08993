/** Forms that the server composes: what their fields are called, want and say. */
import { parts } from './record'
import { timeText } from './time'

/** The kinds of fields that have a control. */
export const FIELD = { line: 1, one: 2, several: 3, picked: 4, time: 5, pictures: 6, text: 7, region: 8 } as const
const KINDS: readonly number[] = Object.values(FIELD)
const TYPED: readonly number[] = [FIELD.line, FIELD.text]

interface Field {
  title: string
  types: number
  default: string
  is_verification: number
}

/** What stands in an empty field, and is said when it is missing. */
export function promptOf({ title, types, default: prompt }: Pick<Field, 'title' | 'types' | 'default'>) {
  if (types === FIELD.pictures) return prompt || `请上传${title}`
  return prompt || `${KINDS.includes(types) && !TYPED.includes(types) ? '请选择' : '请输入'}${title}`
}

/** Nobody can fill in what has no control. */
export const isWanted = ({ types, is_verification }: Pick<Field, 'types' | 'is_verification'>) =>
  is_verification === 1 && KINDS.includes(types)

/** A stored value as readers see it. */
export function valueText({ types, value }: { types: number; value: string }) {
  if (types === FIELD.time) return timeText(value)
  return types === FIELD.several ? parts(value).join('、') : value
}
