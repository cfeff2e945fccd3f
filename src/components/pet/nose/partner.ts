import { envConfig } from '@/config/env'
import { push } from '@/utils/router'
import { wechat } from '@/utils/wechat'

/** Opens the partner's mini program, which sends its users here to enter a nose print. */
export const openPartner = () =>
  wechat.launchMiniProgram({ id: envConfig.VUE_APP_PARTNER_APPID, url: 'pages/index/index' })

/** Hospitals enter nose prints as well, and know the owners of lost pets. */
export const openHospitals = () => push('/app/health/hospitals/index')
