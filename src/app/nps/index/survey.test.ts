import { expect, test } from 'vitest'
import { brandOf, surveyLink } from './survey'

test.each([
  [{ q: encodeURIComponent('https://example.com/code?brandCode=B01&x=1') }, 'B01'],
  [{ brandCode: 'B02' }, 'B02'],
  [{ q: '%E0%A4%A' }, ''],
  [{}, ''],
])('%j rates the brand "%s"', (query, brand) => expect(brandOf(query)).toBe(brand))

test('the link names brand and user, and is signed', () => {
  const link = surveyLink('B01', '13800000001')
  expect(link).toMatch(/\/nps\/mp\/feedback\?structCode=B01&mobile=13800000001&token=[0-9a-f]{32}$/)
  expect(surveyLink('B01', '13800000002').split('token=')[1]).not.toBe(link.split('token=')[1])
})
