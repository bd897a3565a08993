import type { Id } from '@/domain/record'
import { same } from '@/domain/record'
import { store } from '@/store'

/** What the platform calls those who look after a region. */
export const agentName = () => store.baseConfig.shop.agent_name || '代理'

/** How large a region is, and how many names it has. */
export const LEVELS = [
  { value: '3', name: '省代', depth: 1, of: '省级' },
  { value: '2', name: '市代', depth: 2, of: '市级' },
  { value: '1', name: '区代', depth: 3, of: '区级' },
  { value: '4', name: '乡镇', depth: 4, of: '乡镇' },
] as const
export const levelOf = (types?: Id) => LEVELS.find(({ value }) => same(value, types))
