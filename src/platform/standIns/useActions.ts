import { onMounted, ref } from 'vue'
import { sandboxed } from './sandboxed'

/** What the user can do on a page of another app: the sandbox names the actions and carries out the chosen one. */
export function useActions(path?: string) {
  const actions = ref<string[]>([])
  /** what was done last, and whether it worked */
  const note = ref('')
  const isBusy = ref(false)

  async function ask(action?: string) {
    if (!path || isBusy.value || !sandboxed()) return
    isBusy.value = true
    const reply = await fetch('/sandbox/other-app', {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ path, action }),
    }).catch(() => undefined)
    const answer = reply?.ok && ((await reply.json().catch(() => undefined)) as { actions: string[] } | undefined)
    if (answer) actions.value = answer.actions
    if (action) note.value = answer ? `已完成：${action}` : '没有成功，请重试'
    isBusy.value = false
  }
  onMounted(() => ask())

  return { actions, note, isBusy, ask }
}
