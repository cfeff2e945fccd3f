export { addFault, clearFaults, type Fault } from './faults'
export { endSession, latestUser, mobileOf, openSession } from './sessions'
export {
  asTimePasses,
  letTimePass,
  moveClock,
  newId,
  now,
  readTime,
  remove,
  reset,
  table,
  time,
  timeText,
} from './state'
export { pageOf, subject, type Call } from './subject'
