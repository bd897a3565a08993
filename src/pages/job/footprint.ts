import { watch } from 'vue'
import { getUser } from '@/api/user'
import type { LoadedRecord } from '@/common'
import type { Id } from '@/domain/record'
import { store } from '@/store'

/** Keeps in the history of a signed-in user what a page shows, once that is there. */
export const leaveFootprint = <R>(
  types: '职位' | '公司' | '招聘会',
  pid: Id,
  of: LoadedRecord<R>,
  look: (record: R) => { title: string; piclink: string },
) =>
  watch(
    () => of.state === 'ready' && store.isLogin,
    (seen) => {
      if (seen) void getUser.addUserFootPrint.quietly({ ...look(of.record), types, pid })
    },
    { immediate: true },
  )
