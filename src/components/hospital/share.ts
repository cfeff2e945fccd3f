import { onShareAppMessage } from '@/platform/pageEvents'
import { imagePath } from '@/utils/images'

const titles = [
  'Tavro，您身边的养宠管家',
  'Tavro，专注科学养宠',
  '科学养宠，就来Tavro',
  'Tavro，为宠物提供贴心服务',
  '养宠管家，就找Tavro',
]

/** The page is shared under one of the group's mottos. */
export const shareWithMotto = (path: string) =>
  onShareAppMessage(() => ({
    title: titles[Math.floor(titles.length * Math.random())],
    desc: 'Tavro',
    imageUrl: imagePath.inviteBg,
    path,
  }))
