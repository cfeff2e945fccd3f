import { addFault, clearFaults, endSession, type Fault, latestUser, moveClock, reset, subject, timeText } from '../core'
import { actionsOf } from '../otherApps'

const done = { done: true }

/** What tests and developers do to the sandbox from outside; `README.md` lists it. */
export default subject({
  'POST /sandbox/reset': ({ json }) => {
    reset()
    return json(done)
  },

  'POST /sandbox/end-session': ({ body, json }) => {
    endSession(body)
    return json(done)
  },

  'POST /sandbox/fail': ({ body, json }) => {
    if (body.path) addFault({ as: 'error', ...(body as unknown as Fault) })
    else clearFaults()
    return json(done)
  },

  'POST /sandbox/slow': ({ body, json }) => {
    if (body.path) addFault({ wait: 2000, ...(body as unknown as Fault) })
    else clearFaults()
    return json(done)
  },

  'POST /sandbox/time': ({ body, json }) => {
    moveClock(body as Record<string, number>)
    return json({ time: timeText() })
  },

  /** The buttons of a page of another app, after pressing the one named by `action`. */
  'POST /sandbox/other-app': ({ text, json }) => {
    const user = latestUser()
    if (!user) return json({ actions: [] })
    actionsOf(text('path'), user)[text('action')]?.()
    return json({ actions: Object.keys(actionsOf(text('path'), user)) })
  },
})
