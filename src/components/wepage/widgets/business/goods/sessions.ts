/** A session of the flash sale. */
export interface SeckillSession {
  cid: string | number
  /** 1 not started, 2 in progress, 3 ended */
  status: number | string
  /** its state in the service's words */
  status_text?: string
  /** "10:00" */
  begin_point?: string
}

/** The first session that has not ended; when all have, the last one. */
export const sessionToShow = (sessions: SeckillSession[]) =>
  sessions.find(({ status }) => [1, 2].includes(Number(status))) ?? sessions.at(-1)
