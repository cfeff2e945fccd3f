/* Files that live as long as the app runs: chosen photos, painted posters, downloads. */

const extensions: Record<string, string> = { jpeg: 'jpg', 'svg+xml': 'svg', quicktime: 'mov', plain: 'txt' }

/** The file name extension that fits a media type, with its dot; empty when nothing fits. */
export function extensionOf(type: string) {
  const [, kind = ''] = type.split(/[/;]/)
  const extension = extensions[kind] ?? kind
  return /^[a-z\d]{2,5}$/.test(extension) ? `.${extension}` : ''
}

/**
 * Keeps a file and answers with its path: an address that pictures, canvases and uploads take. It ends in a unique file
 * name, since uploads are stored under it, and holds no comma, since pages join paths with commas.
 */
export function keepFile(file: Blob) {
  const address = URL.createObjectURL(file)
  return `${address}#/${address.slice(address.lastIndexOf('/') + 1)}${extensionOf(file.type)}`
}

/** The file name at the end of a path or web address. */
export function fileName(path: string) {
  const plain = path.startsWith('blob:') ? path : path.replace(/[?#].*$/, '')
  return plain.slice(plain.lastIndexOf('/') + 1)
}

/** A file's bytes as the phone's own functions take them. */
export const base64Of = (file: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result).replace(/^[^,]*,/, ''))
    reader.onerror = () => reject(reader.error as Error)
    reader.readAsDataURL(file)
  })

export const isKept = (path: string) => /^(blob|data):/.test(path)
