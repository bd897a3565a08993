/** What every row of a form says about itself. */
export interface Row {
  label: string
  /** Marked with "*". Whether something is missing is for the page's checks to say. */
  required?: boolean
  /** A small line about it. */
  tip?: string
  /** Under this name a check marks the row as wrong. */
  name?: string
}
