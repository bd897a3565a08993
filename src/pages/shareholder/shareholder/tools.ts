import type { shareholderSummary } from '@/api/shareholder'
import { push } from '@/engine'
import { beginSale } from '../components/sale'

interface Tool {
  label: string
  icon: string
  open: () => unknown
  /** Only for those with the right. */
  needs?: 'is_cashier_power' | 'is_recharge_power' | 'is_extract_stock'
}

/** What somebody may do for a store. `isGudong` 1: as a shareholder. */
export function toolsOf(rights: typeof shareholderSummary, isGudong: 0 | 1) {
  const tools: Tool[] = [
    {
      label: '销售出单',
      icon: 'icon-[mingcute--cash-fill]',
      open: () => beginSale(rights.is_extract_stock === 1 ? 'goods' : 'amount', isGudong),
      needs: 'is_cashier_power',
    },
    {
      label: '会员充值',
      icon: 'icon-[mingcute--wallet-4-fill]',
      open: () => beginSale('recharge', isGudong),
      needs: 'is_recharge_power',
    },
    {
      label: '库存管理',
      icon: 'icon-[mingcute--box-3-fill]',
      open: () => push('/pages/shareholder/replenish/replenish', { isGudong }),
      needs: 'is_extract_stock',
    },
    {
      label: '合同管理',
      icon: 'icon-[mingcute--file-certificate-fill]',
      open: () => push('/pages/oa/contractlist/contractlist'),
    },
    {
      label: '权益送券',
      icon: 'icon-[mingcute--coupon-fill]',
      open: () => push('/pages/shareholder/equitycoupon/equitycoupon'),
    },
    {
      label: '销售素材',
      icon: 'icon-[mingcute--photo-album-fill]',
      open: () => push('/pages/shareholder/marketingcircle/marketingcircle'),
    },
    {
      label: '收银订单',
      icon: 'icon-[mingcute--clipboard-fill]',
      open: () => push('/pages/shareholder/orderlist/orderlist'),
    },
  ]
  return tools.filter(({ needs }) => !needs || rights[needs] === 1)
}
