import { envConfig } from '@/config/env'

/** Micro-page modules of the goods page: under the services, and above the description. */
export const wepageModules = {
  development: ['256', '257'],
  stage: ['164', '165'],
  production: ['3202', '3203'],
}[envConfig.VUE_APP_NODE_ENV]
