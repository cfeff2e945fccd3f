/**
 * Asks whether the services may send the user notices of these templates. Only mini programs can ask; in the app nobody
 * accepts anything, and whoever asked goes on at once.
 */
export const requestSubscription = async (
  ...[]: [templateIds?: readonly string[]]
): Promise<Record<string, 'accept' | 'reject' | undefined>> => ({})
