interface Side {
  /** votes for it */
  num: number
  detailCode: string
}

export interface Vote {
  /** votes in all */
  voteNum: number
  /** the user has voted and may see the results */
  status: boolean
  /** 1 support, 2 opposition */
  detail: Record<1 | 2, Side>
}

/** How much of the bar the supporters fill, in percent. */
export const supportShare = ({ voteNum, detail }: Vote) => (voteNum > 0 ? (detail[1].num / voteNum) * 100 : 0)
