import type { WidgetConfig } from './types'

/** The moment that a setting names, in ms; nothing for an unset one. */
const moment = (setting: number | string | undefined) => Number(setting) || undefined

/** Whether the operator hides a widget at this time. */
export function isHidden({ display, timedDisplay, timedhiding, hidden }: WidgetConfig, now = Date.now()): boolean {
  const show = moment(timedDisplay)
  const hide = moment(timedhiding)
  switch (display) {
    case 'show':
      return false
    case 'hide':
      return true
    case 'timedDisplay':
      return show !== undefined && now <= show
    case 'timedhiding':
      return hide === undefined || now > hide
    case 'timedShowHide':
      if (show === undefined) return hide !== undefined && now > hide
      if (hide === undefined) return now < show
      return show > hide ? now > hide && now < show : !(now > show && now < hide)
    default:
      return Boolean(hidden)
  }
}

/** Types that an operator cannot keep for new users. */
const forEverybody = new Set(['MpSimpleVote', 'MpWechatVideo'])

export const isFor = ({ compName, newUserOnly }: WidgetConfig, isNewUser: boolean) =>
  !newUserOnly || isNewUser || forEverybody.has(compName)
