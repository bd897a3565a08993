/** Pop-ups are awaited: they are drawn inside the page in front, new each time, and gone with it. */
import type { AllowedComponentProps, Component, VNodeProps } from 'vue'

type PropsOf<C> = C extends new (
  ...args: never[]
) => { $props: infer P }
  ? Omit<P, keyof VNodeProps | keyof AllowedComponentProps>
  : never
type AnswerOf<C> = PropsOf<C> extends { onClose?: (answer: infer A) => unknown } ? A : undefined

/** Opens a pop-up and answers what it gives with its `close` event; nothing when it is dismissed or its page ends. */
export async function show<C extends Component>(
  _popup: C | (() => Promise<{ default: C }>),
  _props?: Omit<PropsOf<C>, 'onClose'>,
): Promise<AnswerOf<C> | undefined> {
  return undefined
}

export interface Question {
  title?: string
  content: string
  /** Default "确定". */
  confirmText?: string
  /** Default "取消"; `false` leaves only the confirm button. */
  cancelText?: string | false
  /** Something is lost by confirming. */
  danger?: boolean
}
/** Answers true when confirmed, false when cancelled or dismissed. */
export async function confirm(_question: Question): Promise<boolean> {
  return false
}

/** A sheet of choices from below; answers the index of the chosen one. */
export async function pickOne(_choices: readonly string[]): Promise<number | undefined> {
  return undefined
}

/** Shows pictures full-screen, starting with the one at `at`. */
export async function preview(_pictures: readonly string[], _at = 0): Promise<void> {}
