/** What requests need to know of the signed-in user. The store provides it; this layer knows no store. */
export interface RequestSession {
  user(): { token?: string | null; openId?: string; userId?: string }
  systemName(): string
  clickId(): string
  scrmToken(): string
  userLocation(): { location?: { lng?: number; lat?: number } }
  positionCity(): { location?: { lng?: number; lat?: number }; address_component?: unknown }
  mallKey(): string | undefined
  initUserState(): unknown
  initMallUser(): unknown
  /** the server ended the session: clear it and open the login page once */
  ended(): void
}

/** Signed out until the store connects its own. */
export const session: RequestSession = {
  user: () => ({}),
  systemName: () => '',
  clickId: () => '',
  scrmToken: () => '',
  userLocation: () => ({}),
  positionCity: () => ({}),
  mallKey: () => undefined,
  initUserState: () => undefined,
  initMallUser: () => undefined,
  ended: () => undefined,
}

export function connectSession(connected: RequestSession) {
  Object.assign(session, connected)
}

/**
 * The returned function says whether the same user is still signed in: a late answer must not fill another's records.
 */
export function rememberUser() {
  const { token } = session.user()
  return () => session.user().token === token
}
