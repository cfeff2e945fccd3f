import { ref } from 'vue'
import { type Bill, payBill } from './bill'

/** Paying a bill of the sandbox: one payment at a time, and paid only when the sandbox says so. */
export function usePayment(bill: Bill | undefined) {
  const state = ref<'open' | 'paying' | 'paid' | 'failed'>('open')
  async function pay() {
    if (!bill || state.value === 'paying' || state.value === 'paid') return
    state.value = 'paying'
    state.value = (await payBill(bill)) ? 'paid' : 'failed'
  }
  const [yuan = '0', cents = '00'] = ((bill?.amount ?? 0) / 100).toFixed(2).split('.')
  return { state, pay, yuan, cents }
}
