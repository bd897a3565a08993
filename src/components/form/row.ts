import type { InjectionKey } from 'vue'

/** The label of the row around a control. */
export const rowKey: InjectionKey<() => string> = Symbol('row')

/** What every row of a form says about itself. */
export interface Row {
  label: string
  /** Marked with "*", or with this word. Whether something is missing is for the page's checks to say. */
  required?: boolean | string
  /** A small line about it. */
  tip?: string
  /** Under this name a check marks the row as wrong. */
  name?: string
}
