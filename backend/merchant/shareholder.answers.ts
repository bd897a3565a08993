import { getShareholder } from '@/api/shareholder'
import { categories } from '~/catalogue/categories'
import { answers, refuse } from '~/core'

/** Services have no category of their own above them here; who asks for it gets those on top. */
const SERVICES = '10'

export default answers(getShareholder, {
  getCateList: ({ id }) =>
    categories
      .filter((category) => (id === SERVICES ? !category.pid && category.is_server : category.pid === Number(id ?? 0)))
      .map(({ id, title, piclink }) => ({ id, title, piclink, piclinks: '' })),
  // nobody has recharged anything for a customer here, see `getRechargeLists`
  getReturnRecharge: () => refuse('充值记录不存在'),
})
