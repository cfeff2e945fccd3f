/**
 * Asks whether the services may send the user notices of these templates. Only mini programs can ask that: in the app
 * no template counts as accepted, and the caller goes on at once.
 */
export const requestSubscription = async (
  _templateIds?: readonly string[],
): Promise<Record<string, 'accept' | 'reject' | undefined>> => ({})
