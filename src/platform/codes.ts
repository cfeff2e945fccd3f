/* Codes for a scanner. Their modules are whole pixels, so that the edges stay sharp. */

/** Pixels of the screen to a length in rpx. */
const pixels = (rpx: number) =>
  Math.round((rpx / 100) * parseFloat(getComputedStyle(document.documentElement).fontSize) * devicePixelRatio)

/** Makes the canvas white and as fine as the screen. */
function prepare(canvas: HTMLCanvasElement, width: number, height: number) {
  canvas.width = width
  canvas.height = height
  const brush = canvas.getContext('2d')!
  brush.fillStyle = '#fff'
  brush.fillRect(0, 0, width, height)
  brush.fillStyle = '#000'
  return brush
}

/** Draws a text as a Code 128 barcode of a size in rpx; false when the code cannot hold the text. */
export async function drawBarcode(canvas: HTMLCanvasElement, text: string, width: number, height: number) {
  const { default: encode } = await import('jsbarcode')
  const result: { encodings?: { data: string }[] } = {}
  let valid = true
  encode(result, text, { format: 'CODE128', valid: answer => (valid = answer) })
  const bars = result.encodings?.map(({ data }) => data).join('') ?? ''
  const brush = prepare(canvas, pixels(width), pixels(height))
  if (!valid || !bars) return false
  const room = canvas.width / bars.length
  const module = room < 1 ? room : Math.floor(room)
  const start = Math.floor((canvas.width - bars.length * module) / 2)
  for (const { index, 0: bar } of bars.matchAll(/1+/g)) {
    brush.fillRect(start + index * module, 0, bar.length * module, canvas.height)
  }
  return true
}

/** Draws a text as a QR code into a square with a side in rpx; false when no such code can hold the text. */
export async function drawQrCode(canvas: HTMLCanvasElement, text: string, side: number) {
  const { create } = await import('qrcode')
  const brush = prepare(canvas, pixels(side), pixels(side))
  try {
    const { size, data } = create(text, { errorCorrectionLevel: 'M' }).modules
    const module = Math.max(1, Math.floor(canvas.width / (size + 2)))
    const start = Math.floor((canvas.width - size * module) / 2)
    data.forEach((dark, index) => {
      if (dark)
        brush.fillRect(start + (index % size) * module, start + Math.floor(index / size) * module, module, module)
    })
    return true
  } catch {
    return false
  }
}
