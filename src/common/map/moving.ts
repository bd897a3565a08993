/** A map under the fingers: one moves it, two spread or pinch it, and so do a wheel and a double tap. */
interface Moves {
  /** Pixels that the map goes along. */
  pan(x: number, y: number): void
  /** Steps nearer, around a place in pixels from the map's middle. */
  zoom(by: number, around: readonly [x: number, y: number]): void
  /** The last finger has gone. */
  rest(): void
}
type Touch = readonly [x: number, y: number]

const DOUBLE = 300

export function moving({ pan, zoom, rest }: Moves) {
  const fingers = new Map<number, Touch>()
  let tapped = 0

  const touch = ({ clientX, clientY }: MouseEvent): Touch => [clientX, clientY]
  const middle = (all: readonly Touch[]): Touch =>
    [0, 1].map((i) => mean(all.map((one) => one[i]!))) as unknown as Touch
  const spread = ([a, b]: readonly Touch[]) => (a && b ? Math.hypot(a[0] - b[0], a[1] - b[1]) : 0)
  const around = ([x, y]: Touch, element: EventTarget | null): Touch => {
    const box = (element as HTMLElement).getBoundingClientRect()
    return [x - box.left - box.width / 2, y - box.top - box.height / 2]
  }

  function lift({ pointerId }: PointerEvent) {
    if (fingers.delete(pointerId) && !fingers.size) rest()
  }
  return {
    onPointerdown(event: PointerEvent) {
      fingers.set(event.pointerId, touch(event))
      ;(event.currentTarget as HTMLElement).setPointerCapture(event.pointerId)
    },
    onPointermove(event: PointerEvent) {
      if (!fingers.has(event.pointerId)) return
      const before = [...fingers.values()]
      fingers.set(event.pointerId, touch(event))
      const now = [...fingers.values()]
      const [from, to] = [middle(before), middle(now)]
      pan(to[0] - from[0], to[1] - from[1])
      if (spread(before)) zoom(Math.log2(spread(now) / spread(before)), around(to, event.currentTarget))
    },
    onPointerup: lift,
    onPointercancel: lift,
    onClick(event: MouseEvent) {
      const twice = event.timeStamp - tapped < DOUBLE
      tapped = twice ? 0 : event.timeStamp
      if (twice) zoom(1, around(touch(event), event.currentTarget))
    },
    onWheel(event: WheelEvent) {
      event.preventDefault()
      zoom(-event.deltaY / 300, around(touch(event), event.currentTarget))
      rest()
    },
  }
}

const mean = (all: readonly number[]) => all.reduce((sum, one) => sum + one, 0) / all.length
