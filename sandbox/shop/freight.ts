/** From this amount on, in fen, the mall sends goods for free. The ordinary price counts, whatever a buyer pays. */
const FREE_FROM = 6900
const FREIGHT = 800

export const freightFor = (goods: number) => (goods >= FREE_FROM ? 0 : FREIGHT)
