import { envConfig } from '@/config/env'

const hostOf = (address: string) => /^(?:https?:)?\/\/([^/?#|]+)/.exec(address.trim())?.[1]?.toLowerCase()

/** The hosts behind one or several settings, each an origin; several stand in one setting with commas between them. */
const hosts = (...settings: string[]) => new Set(settings.flatMap(setting => setting.split(',')).map(hostOf))

export interface PictureHosts {
  /** hosts that resize by "imageView2" */
  views: ReadonlySet<string | undefined>
  /** hosts that resize by "x-oss-process" */
  processes: ReadonlySet<string | undefined>
}

const pictureHosts: PictureHosts = {
  views: hosts(envConfig.VUE_APP_FILE_HOST),
  processes: hosts(envConfig.VUE_APP_MALL_FILE_HOST, envConfig.VUE_APP_OSS_HOST),
}

/** The address of a picture's copy that is `width` pixels wide, where its host makes such copies. */
export function sizedPicture(src: string, width: number, quality = 100, { views, processes } = pictureHosts) {
  const host = hostOf(src)
  const pixels = Math.round(width)
  if (!host || !(pixels > 0)) return src
  if (views.has(host)) {
    const view = `?imageView2/0/w/${pixels}/q/${quality}`
    if (src.includes('|')) return src.replace(/[?|].*$/, view)
    const [plain = '', mark] = src.split('?watermark')
    if (mark !== undefined) return `${plain}${view}|watermark${mark}`
    return src.includes('?') ? src : src + view
  }
  if (processes.has(host)) {
    if (src.includes('x-oss-process') && !src.includes('style')) return `${src}/resize,w_${pixels}`
    const plain = src.replace(/[?&]x-oss-process=style.*$/, '')
    return `${plain}${plain.includes('?') ? '&' : '?'}x-oss-process=image/resize,w_${pixels}`
  }
  return src
}
