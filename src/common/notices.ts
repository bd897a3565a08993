/** Short messages above everything, and the cover while something runs. */
export interface Toast {
  title?: string
  icon?: 'none' | 'success' | 'error'
  /** Milliseconds; 1500 when not given. */
  duration?: number
  /** Called when the toast has stood for `duration`, or for 500 ms when none is given. */
  success?: () => void
}
export function toast(_what?: string | Toast) {}

/** Covers the page with a message while the work runs. `say` changes the message. */
export async function loading<T>(
  _text: string,
  work: Promise<T> | ((say: (text: string) => void) => Promise<T>),
): Promise<T> {
  return typeof work === 'function' ? work(() => {}) : work
}
