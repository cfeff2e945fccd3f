import { type Call, subject } from '../core'

/** The hints that the file host has for some of the mall's categories, as small bubbles. */
const bubble =
  (text: string) =>
  ({ file }: Call) =>
    file(
      `<svg xmlns="http://www.w3.org/2000/svg" width="84" height="36" viewBox="0 0 84 36">
        <path d="M16 2h52a14 14 0 0 1 0 28H22l-12 5 2-6A14 14 0 0 1 16 2z" fill="#f94c27"/>
        <text x="42" y="23" font-family="system-ui, sans-serif" font-size="18" text-anchor="middle" fill="#fff">${text}</text>
      </svg>`,
      'image/svg+xml',
    )

export default subject({
  'GET /tavro/mall/202303/zhuliang-tips.gif': bubble('热卖'),
  'GET /tavro/mall/202303/lingshi-tips.gif': bubble('上新'),
  'GET /tavro/mall/202303/quchong-tips.gif': bubble('当季'),
})
