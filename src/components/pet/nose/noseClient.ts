import { envConfig } from '@/config/env'
import * as kinds from '@/domain/pet/kinds'
import { showToast, useWaiting } from '@/platform/feedback'
import { parseJson } from '@/platform/json'
import { decoratePromise } from '@/platform/result'
import { uploadFile } from '@/platform/transfer'

/** Kinds of pet as the recognition service counts them. */
export const CAT = 1
export const DOG = 2
export const noseTypeOf = (petKindof: unknown) => (Number(petKindof) === kinds.CAT ? CAT : DOG)

interface NoseReply {
  /** 0: accepted */
  status?: number
  contents?: { msg?: string | [code: string, text?: string]; result?: unknown[] }
}

function readReply(text: string): NoseReply | undefined {
  try {
    return parseJson(text) as NoseReply
  } catch {
    return undefined
  }
}

/** Sends a photo of a nose to the recognition service; the user reads why it was refused. */
async function send(path: string, filePath: string, formData: Record<string, unknown>) {
  const [error, answer] = await decoratePromise(
    uploadFile({
      url: `${envConfig.VUE_APP_NOSE_URI}/recognition/${path}`,
      filePath,
      name: 'image',
      formData,
      // this service has a token of its own, which no other host gets
      header: { Authorization: `Token ${envConfig.VUE_APP_NOSE_TOKEN}` },
    }),
  )
  const reply = error ? undefined : readReply(answer.data)
  if (reply?.status === 0) return reply.contents ?? {}
  const msg = reply?.contents?.msg
  const text = Array.isArray(msg) ? (msg[1] ?? msg[0]) : msg
  // another try with the same picture would end no better
  const otherwise = answer?.statusCode === 413 ? '图片太大，请换一张' : '图片没有识别成功，请稍后重试'
  showToast(text || otherwise, { duration: 3000 })
}

/** Checks photos for the calling component's page, which shows that it waits. */
export function useNoseCheck() {
  const { showLoading, hideLoading } = useWaiting()
  /** Whether a photo shows a nose print clearly enough. */
  return async (filePath: string, type?: number) => {
    showLoading('图片校验中')
    const isClear = await send('check', filePath, { checking_type: type === CAT ? 1 : '' })
    hideLoading()
    return Boolean(isClear)
  }
}

/** Lost pets of a city whose nose looks alike, in a form that only the services read. */
export async function searchNose(filePath: string, city: string, type?: number) {
  const found = await send('search-dog', filePath, { city, pet_type: type ?? '' })
  return found && (found.result ?? [])
}
