import { expect, test } from 'vitest'
import { regionOf } from './region'

test.each([
  ['广东省', '广州市', '天河区', '广东 广州'],
  ['上海市', '上海市', '黄浦区', '上海 黄浦'],
  ['北京市', '', '', '北京'],
  ['新疆维吾尔自治区', '乌鲁木齐市', '', '新疆 乌鲁木齐'],
  ['香港特别行政区', '', '', '香港'],
  ['', '', '', ''],
])('%s, %s, %s', (province, city, area, text) => expect(regionOf({ province, city, area })).toBe(text))
