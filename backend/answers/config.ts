import { baseConfig, getConfig } from '@/api/config'
import { empty } from '@/domain/record'
import { answers } from '../core'

answers(getConfig, {
  getIden: () => '',
  getConfigInfo: () => [],
  getAddressList: () => [],
  getBaseConfig: () => ({ ...empty(baseConfig), plugin: {} }),
  getAliyunVideoToken: () => ({ UploadAuth: '', UploadAddress: '', VideoId: '' }),
})
