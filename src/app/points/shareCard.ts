import { onShareAppMessage } from '@/platform/pageEvents'
import { inviteBg } from '@/utils/images/paths'

const titles = [
  'Tavro，您身边的养宠管家',
  'Tavro，专注科学养宠',
  '科学养宠，就来Tavro',
  'Tavro，为宠物提供贴心服务',
  '养宠管家，就找Tavro',
]

/** Lets the page invite friends to the points mall. */
export const sharePointsMall = () =>
  onShareAppMessage(() => ({
    title: titles[Math.floor(Math.random() * titles.length)],
    desc: 'Tavro',
    imageUrl: inviteBg,
    path: '/app/points/mall/goods-list',
  }))
