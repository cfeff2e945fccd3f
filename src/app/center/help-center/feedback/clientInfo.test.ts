/*
 * Checks that `headerText` leaves no character above ÿ, curly quotes included, and that
 * `JSON.parse` restores the text.
 */
import { expect, test } from 'vitest'
import { headerText } from './clientInfo'

test('a header names a phone in any language, and reads back as it was', () => {
  // JSON drops the undefined `os`, so two keys come back.
  const info = { deviceSeries: '红米 Note “Pro”', os: undefined, resolution: '750*1624' }
  const text = headerText(info)
  expect(text).toMatch(/^[\u0020-\u00ff]+$/)
  expect(text).toContain('\\u7ea2\\u7c73')
  expect(JSON.parse(text)).toEqual({ deviceSeries: info.deviceSeries, resolution: info.resolution })
})
