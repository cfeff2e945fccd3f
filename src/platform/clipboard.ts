/** Puts a text on the clipboard. Answers whether it is there. */
export async function setClipboard(text: string | number) {
  const string = String(text)
  const { Clipboard } = await import('@capacitor/clipboard')
  return Clipboard.write({ string }).then(
    () => true,
    () => copyByHand(string),
  )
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
