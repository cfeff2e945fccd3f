/*
 * Checks that an environment's name picks its kind and goods id, with unknown names falling back
 * to production, and how build settings override that record.
 */
import { readFileSync } from 'node:fs'
import { expect, it } from 'vitest'
import { environment } from './env'

it.each([
  ['pro', 'production', '108389'],
  ['hdPro', 'production', '108389'],
  ['uat', 'stage', '1000046009'],
  ['fake', 'development', '102299'],
  ['unknown', 'production', '108389'],
])('%s', (name, kind, goods) => {
  expect(environment(name)).toMatchObject({ VUE_APP_NODE_ENV: kind, VUE_APP_MALL_GOODSID: goods })
})

it('takes the settings of the build, but no empty or foreign ones', () => {
  // The empty host leaves the default `/mobile/` in place; the last two keys are dropped because
  // the defaults lack them.
  const settings = { VUE_APP_MAIN_HOST: 'https://main.test', VUE_APP_MALL_HOST: '', VUE_APP_OTHER: 'x', MODE: 'test' }
  expect(environment('pro', settings)).toEqual({ ...environment('pro'), VUE_APP_MAIN_HOST: 'https://main.test' })
})

it('has every setting explained in .env.example', () => {
  const lines = readFileSync('.env.example', 'utf8').split('\n')
  // A setting counts only if the line directly above it starts with "# ".
  const explained = lines.filter((_, index) => /^# /.test(lines[index - 1] ?? '')).map(line => line.split('=')[0])
  expect(explained).toEqual(expect.arrayContaining(['VUE_APP_ENV', ...Object.keys(environment('pro'))]))
})
