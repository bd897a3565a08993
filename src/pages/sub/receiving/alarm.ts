import { getReceiving } from '@/api/receiving'
import { useSubmit } from '@/common'
import { device } from '@/platform/device'

/** For workers who are in danger: calls the police, and tells the platform where help is needed. */
export function useAlarm() {
  const tell = useSubmit(() => ({
    send: getReceiving.receiving_call_police,
    done: (text: string) => text,
    next: 'stay',
  }))
  return () => {
    device.call('110')
    return tell()
  }
}
