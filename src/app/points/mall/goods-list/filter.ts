/** A range of points, or all goods that the user can exchange now. */
export interface Range {
  text: string
  isMine?: boolean
  from?: number
  to?: number
}

export const MINE: Range = { text: '我可兑换的', isMine: true }
export const ranges: Range[] = [
  MINE,
  { text: '0-500', from: 1, to: 500 },
  { text: '501-1000', from: 501, to: 1000 },
  { text: '1001-3000', from: 1001, to: 3000 },
  { text: '3001-5000', from: 3001, to: 5000 },
  { text: '5001-10000', from: 5001, to: 10000 },
  { text: '10000以上', from: 10000 },
]

/** The cheapest first, or the dearest. */
export const CHEAP = '1'
export const DEAR = '2'

export interface Filter {
  sort: string
  range?: Range
}

export const queryOf = ({ sort, range }: Filter) => ({
  sort,
  show_type: range?.isMine ? '1' : '',
  points_start: String(range?.from ?? ''),
  points_end: String(range?.to ?? ''),
})
