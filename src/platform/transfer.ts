import { extensionOf, fileName, keepFile } from './tempFiles'
import { TIMEOUT, withinTime } from './timeLimit'

/** What a failed call of the phone rejects with. */
export interface PhoneFailure {
  errMsg: string
}

const describe = (error: unknown) => (error as Error | undefined)?.message || 'network'

async function exchange<T>(name: string, work: (signal: AbortSignal) => Promise<T>, limit?: number): Promise<T> {
  try {
    return await withinTime(work, limit)
  } catch (error) {
    throw { errMsg: `${name}:fail ${describe(error)}` } satisfies PhoneFailure
  }
}

export interface Upload {
  url: string
  /** path of a chosen, painted or downloaded file */
  filePath: string
  /** name of the form's file part */
  name: string
  formData?: Record<string, unknown>
  header?: Record<string, string>
}

/** Bytes per ms that a weak connection still carries. */
const WEAK = 50
/** uploads on their way, which share the connection */
let running = 0

/** Sends a file as a form. Any answer of the server resolves, its body as text. */
export async function uploadFile(upload: Upload) {
  running++
  try {
    return await sendFile(upload)
  } finally {
    running--
  }
}

async function sendFile({ url, filePath, name, formData = {}, header = {} }: Upload) {
  const file = await exchange('uploadFile', async signal => (await fetch(filePath, { signal })).blob())
  const send = async (signal: AbortSignal) => {
    const form = new FormData()
    for (const [field, value] of Object.entries(formData)) {
      if (value !== undefined && value !== null) form.append(field, String(value))
    }
    // Object storages read no field that comes after the file.
    const last = fileName(filePath)
    const ownName = last.includes('.') ? last : last + extensionOf(file.type)
    form.append(name, new File([file], ownName, { type: file.type }))
    // The browser writes the content type itself: only it knows where the form's parts end.
    const headers = Object.entries(header).filter(([field]) => field.toLowerCase() !== 'content-type')
    const answer = await fetch(url, { method: 'POST', body: form, headers, signal })
    return { statusCode: answer.status, data: await answer.text() }
  }
  return exchange('uploadFile', send, TIMEOUT + (running * file.size) / WEAK)
}

/** Fetches a file and keeps it. An answer that is no file counts as a failure. */
export function downloadFile(url: string) {
  return exchange('downloadFile', async signal => {
    const answer = await fetch(url, { signal })
    if (!answer.ok) throw new Error(`status ${answer.status}`)
    return { statusCode: answer.status, tempFilePath: keepFile(await answer.blob()) }
  })
}
