import { Capacitor } from '@capacitor/core'

/** Puts a text on the clipboard. Answers whether it is there. */
export async function setClipboard(text: string | number) {
  const string = String(text)
  // at once: Safari copies for a tap only as long as nothing has to be loaded first
  const copied = Capacitor.isNativePlatform() ? copyOnPhone(string) : navigator.clipboard?.writeText(string)
  return (copied ?? Promise.reject()).then(
    () => true,
    () => copyByHand(string),
  )
}

async function copyOnPhone(string: string) {
  const { Clipboard } = await import('@capacitor/clipboard')
  await Clipboard.write({ string })
}

/** For a browser that gives the clipboard to secure pages only. */
function copyByHand(text: string) {
  const field = document.createElement('textarea')
  field.value = text
  field.readOnly = true
  field.style.cssText = 'position:fixed;top:0;opacity:0'
  document.body.append(field)
  field.select()
  const copied = document.execCommand('copy')
  field.remove()
  return copied
}
