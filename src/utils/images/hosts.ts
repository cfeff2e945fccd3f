import { envConfig } from '@/config/env'

/** CDN with the app's fixed pictures. */
export const cdnPath = envConfig.VUE_APP_CDN_HOST
/** Object storage: `${ossPath}/${name}` shows an uploaded file. */
export const ossPath = envConfig.VUE_APP_OSS_HOST
/** The second host of fixed pictures; the app's own stand under `/tavro`. */
export const filePath = envConfig.VUE_APP_FILE_HOST

// the marks let a build leave out the pictures that no page shows
/* @__NO_SIDE_EFFECTS__ */
export function cdn(path: string) {
  return `${cdnPath}/scrmmini/${path}`
}

/** Addresses of the files of one folder of the CDN. */
/* @__NO_SIDE_EFFECTS__ */
export function cdnFolder<Name extends string>(folder: string, files: Record<Name, string>) {
  const entries = Object.entries<string>(files).map(([name, file]) => [name, cdn(`${folder}/${file}`)])
  return Object.fromEntries(entries) as Record<Name, string>
}
