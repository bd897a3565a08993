import { getSupplier } from '@/api/supplier'
import { shaped } from '@/domain/record'
import { SAID } from '@/domain/said'
import { replace, usePage } from '@/engine'

/**
 * Asks for the user's application to become a merchant, which institutions do as well. Whoever is one meanwhile goes on to
 * the merchant centre.
 */
export function useMerchantApplication() {
  const page = usePage()
  return () => {
    const request = getSupplier.getSupplierConfig()
    void request.then(({ code, result }) => {
      const known = code !== 200 && shaped(result, { info: '' }).info === SAID.isMerchant
      if (known && page.state.shown) void replace('/pages/supplier/platform/platform')
    })
    return request
  }
}
