/** All API groups behind one name: `import * as $api from '@/api'`. The bundler takes only those that are used. */
export { getConfig } from './config'
export { getUser } from './user'
