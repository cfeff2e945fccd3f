import type { CardBalanceChange } from '@/app/center/value-card/records'
import type { ValueCard as SentCard } from '../../src/domain/payment/valueCards'
import { table, time, timeText } from '../core/state'
import { LIN, NEWCOMER } from './users'

/** A stored-value card of a hospital. Amounts are yuan. */
export interface ValueCard extends SentCard {
  userId: string
  card_id: number
  card_name: string
  card_number: string
  /** pays everywhere */
  corpus_balance: number
  /** a gift; pays in the hospitals only */
  present_balance: number
  create_time: string
  expiry_date: string
  /** valid in all hospitals and in the mall */
  chained: boolean
  /** the hospital that opened it, by its shop */
  org_id: string
  org_name: string
}

const card = (
  card_id: number,
  card_name: string,
  [corpus_balance, present_balance]: [number, number],
  [org_id, org_name, chained]: [string, string, boolean],
  daysLeft = 700,
): ValueCard => ({
  userId: LIN,
  card_id,
  card_name,
  card_number: `8800 2023 ${card_id}`,
  corpus_balance,
  present_balance,
  create_time: timeText(time().add(daysLeft - 1095, 'day')),
  expiry_date: timeText(time().add(daysLeft, 'day')),
  chained,
  org_id,
  org_name,
})

const first = () => [
  card(7001, '连锁储值卡', [860.5, 120], ['CW0101', 'Tavro宠物望川', true]),
  card(7002, '新年充值卡', [300, 0], ['CW0102', 'Tavro宠物花坞', true], 320),
  card(7003, '望川门店储值卡', [120, 30], ['CW0101', 'Tavro宠物望川', false], 200),
  card(7004, '周年庆储值卡', [35.8, 0], ['CW0102', 'Tavro宠物花坞', false], -12),
  // its owner has not set a pay password yet
  { ...card(7005, '开业储值卡', [200, 0], ['CW0102', 'Tavro宠物花坞', true]), userId: NEWCOMER },
]
export const valueCards = table('valueCards', first)

/** A movement on a card. Amounts are yuan. */
export interface CardChange extends CardBalanceChange {
  card_id: number
  /** 3 pays, everything else adds */
  operate_type: 1 | 3
  corpus_change: number
  present_change: number
  corpus_after_change: number
  present_after_change: number
  occur_time: string
}

const spent = [68, 128.5, 35, 198, 46.9, 89.9, 15.5, 260, 59, 74.1]

/** The movements that led to a card's balance, the newest first: many payments, after one charge of the card. */
function history({ card_id, corpus_balance, present_balance }: ValueCard, payments: number) {
  const changes: CardChange[] = []
  let fen = Math.round(corpus_balance * 100)
  for (let index = 0; index <= payments; index++) {
    const pays = index < payments
    const change = pays ? spent[index % spent.length]! : fen / 100
    changes.push({
      card_id,
      operate_type: pays ? 3 : 1,
      corpus_change: change,
      present_change: pays ? 0 : present_balance,
      corpus_after_change: fen / 100,
      present_after_change: present_balance,
      occur_time: timeText(time().subtract(2 + index * 8, 'day')),
    })
    if (pays) fen += Math.round(change * 100)
  }
  return changes
}

export const cardChanges = table<CardChange>('cardChanges', () =>
  first().flatMap(row => history(row, row.card_id === 7001 ? 44 : 0)),
)

/** Enters what comes onto a card, or below 0 is paid with it, in fen. */
export function changeBalance(card_id: number, fen: number) {
  const card = valueCards.find(card => card.card_id === card_id)!
  card.corpus_balance = (Math.round(card.corpus_balance * 100) + fen) / 100
  cardChanges.unshift({
    card_id,
    operate_type: fen < 0 ? 3 : 1,
    corpus_change: Math.abs(fen) / 100,
    present_change: 0,
    corpus_after_change: card.corpus_balance,
    present_after_change: card.present_balance,
    occur_time: timeText(),
  })
}
