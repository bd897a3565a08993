import { parts } from '@/domain/record'
import { findRow } from '~/rows'
import { products, skus } from './products'

/** "2088/3*2@2023": products as the tables name them, each with the place of its specification from 0 and how many. */
export const piecesIn = (text: string) =>
  parts(text).map((piece) => {
    const [, id = '', sku = 0, number = 1] = /^(\d+)(?:\/(\d+))?(?:\*(\d+))?$/.exec(piece) ?? []
    const product = findRow(products, id)
    return { product, iden: skus(product)[Number(sku)]!.iden, number: Number(number) }
  })
