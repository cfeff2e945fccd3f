import { envConfig } from '@/config/env'
import { useRootStore } from '@/store/root'
import { askToSignIn } from '@/utils/login'
import { push } from '@/utils/router'

/** A link that the server offers on the home page. */
export interface FunctionBlockEntry {
  name: string
  icon_img?: string
  /** a page, or another mini program as "app|id=ID;url=PATH" */
  mini_url?: string
  /** only for signed-in users */
  is_login?: boolean | number
}

const OTHER_PROGRAM = 'app|'

/** The other mini program that a link names. */
function readProgram(link: string) {
  const [, text = ''] = link.split(OTHER_PROGRAM)
  const { id = '', url = '' } = Object.fromEntries(text.split(';').map(part => part.split('='))) as Record<
    string,
    string
  >
  return { id, url }
}

/** The insurance program takes over the sign-in of this app. */
function programQuery(id: string) {
  const { isLogin, userinfo } = useRootStore()
  if (!id || id !== envConfig.VUE_APP_INSURANCE_APPID) return ''
  const mobile = userinfo.wechatMobile ? `&usermobile=${userinfo.wechatMobile}` : ''
  return `?loginstatus=${isLogin ? 2 : 1}${mobile}`
}

export async function openShortcut({ mini_url = '', is_login }: FunctionBlockEntry) {
  if (is_login && !(await askToSignIn())) return
  if (!mini_url.includes(OTHER_PROGRAM)) return push(mini_url.replace(/\s/g, ''))
  const program = readProgram(mini_url)
  const { wechat } = await import('@/utils/wechat')
  wechat.launchMiniProgram(program, programQuery(program.id))
}
