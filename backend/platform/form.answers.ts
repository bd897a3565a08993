import { getForm } from '@/api/form'
import { answers } from '~/core'
import { paged } from '~/rows'
import { stored } from '~/wire'
import { fill, filledBy, formFor } from './forms'

export default answers(getForm, {
  getFormField: ({ id }) => stored(formFor(id)),
  addFormField: (form, call) => fill(call.user, () => call.me, form),
  getFormFieldHistory: ({ id, ...page }, { user }) => {
    const { field, data } = filledBy(user, id)
    return stored({ field, data: paged(data, page) })
  },
})
