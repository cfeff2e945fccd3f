const wait = (ms: number) => new Promise(resolve => setTimeout(resolve, ms))

/**
 * Asks again and again, with a pause after each answer, until one is final or the attempts are used up. Stops as soon
 * as `isWanted` answers false, for example because the user has left the page.
 */
export async function askUntil<Answer>(
  ask: () => Promise<Answer | undefined>,
  { times, pause, isWanted = () => true }: { times: number; pause: number; isWanted?: () => boolean },
): Promise<Answer | undefined> {
  for (let attempt = 1; attempt <= times; attempt++) {
    if (attempt > 1) await wait(pause)
    if (!isWanted()) return undefined
    const answer = await ask()
    if (answer !== undefined) return answer
  }
  return undefined
}
