const PROVINCE = ['省', '市', '自治区', '特别行政区', '维吾尔', '壮族', '回族']
const CITY = ['市', '地区', '自治州', '盟']
const AREA = ['区', '县', '市', '旗']
/** Cities that are provinces: there the district says more than the city. */
const GREAT = ['北京', '上海', '天津', '重庆']

const short = (name: string, endings: string[]) =>
  endings.reduce((rest, ending) => (rest.endsWith(ending) ? rest.slice(0, -ending.length) : rest), name)

/** Where somebody lives, the way people say it: "浙江 杭州", "上海 黄浦". */
export function regionOf({ province, city, area }: { province: string; city: string; area: string }) {
  const whole = short(province, PROVINCE)
  return `${whole} ${GREAT.includes(whole) ? short(area, AREA) : short(city, CITY)}`.trim()
}
