import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { hospitalRow } from '@/domain/hospital/hospital'
import HospitalRow from './HospitalRow.vue'

it.each([
  [1.2, '1.20km'],
  [3.456, '3.46km'],
  [0, ''],
  [-1, ''],
  [undefined, ''],
])('a hospital %s km away reads "%s"', (distance, text) => {
  const hospital = { hospitalCode: 'B', hospitalName: '南湖分院', hospitalStatus: '2', tagName: '夜诊,绝育', distance }
  const row = mount(HospitalRow, { props: hospitalRow(hospital) })
  expect(row.findAll('li').map(tag => tag.text())).toEqual(['暂停营业', '夜诊', '绝育'])
  expect(row.text()).toBe(`南湖分院${text}暂停营业夜诊绝育`)
})
