import { subject } from '../core'
import { valueCards } from '../data/valueCards'

export default subject({
  'GET /pay/card/balance': ({ me }) => {
    const cards = valueCards.filter(card => card.userId === me.userId)
    const sum = (field: 'corpus_balance' | 'present_balance') => cards.reduce((total, card) => total + card[field], 0)
    const principal = sum('corpus_balance')
    return { balance: principal, available_balance: principal, gift_amount: sum('present_balance') }
  },
})
