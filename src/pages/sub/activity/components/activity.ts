import type { activityInfo } from '@/api/page'

type Activity = typeof activityInfo

export const regionOf = ({ province, city, area, town }: Activity) => province + city + area + town
