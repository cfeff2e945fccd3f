import { shallowRef, watch } from 'vue'
import { useLatest } from '@/hooks/guards'
import { $api } from '@/utils/api'
import type { Reply } from '@/utils/appRequest'
import { askQuietly } from '@/utils/askFor'
import { debounce } from '@/utils/debounceQuick'
import { askForPair } from '@/utils/services/endpoint'

interface WordsReply extends Reply {
  Data?: { token: string }[] | null
}
const getSuggestions = askForPair<WordsReply>('local', 'get', $api.searchKeyword, { hideError: true })

/** What others search for that begins like the typed text. */
export function useSuggestions(text: () => string) {
  const words = shallowRef<string[]>([])
  const latest = useLatest()
  const load = debounce(async (key_words: string) => {
    const isLatest = latest()
    const reply = await askQuietly(getSuggestions({ key_words, size: 10, from: 1 }))
    // the field may have been emptied meanwhile
    if (reply && isLatest() && text()) words.value = (reply.Data ?? []).map(({ token }) => token)
  }, 100)

  watch(text, typed => {
    const word = typed.replace(/\s/g, '')
    if (word) load(word)
    else words.value = []
  })
  return words
}
