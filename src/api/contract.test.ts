/*
 * Fails when an operation listed in the contract is no longer exported under the same group and
 * name with the same method and path.
 */
import { expect, test } from 'vitest'
import * as $api from '@/api'
import contract from './contract.tsv?raw'
import type { Operation } from './request'

test('operations keep the names and paths of the contract', () => {
  const lines = Object.entries($api).flatMap(([group, operations]) =>
    (Object.entries(operations) as [string, Operation][]).map(
      ([name, { method, path }]) => `${group}.${name}\t${method} ${path}`,
    ),
  )
  const contracted = contract.trim().split('\n')
  // Only this direction is checked: an operation that the contract lacks passes.
  expect(contracted.filter((line) => !lines.includes(line))).toEqual([])
})
