import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { feedback, showActionSheet, showModal } from './feedback'
import FeedbackLayer from './FeedbackLayer.vue'

test('a double tap answers one question only', async () => {
  const layer = mount(FeedbackLayer)
  const answers = [showModal({ content: '清空购物车？' }), showModal({ content: '注销帐号？' })]
  await layer.vm.$nextTick()
  const { element } = layer.get<HTMLButtonElement>('.confirm')
  element.click()
  await layer.vm.$nextTick()
  element.click()
  expect(await answers[0]).toBe('confirm')
  expect(feedback.modals).toMatchObject([{ content: '注销帐号？' }])

  void showActionSheet(['拍照'])
  await layer.vm.$nextTick()
  const item = layer.get<HTMLButtonElement>('[role=menuitem]').element
  item.click()
  void showActionSheet(['删除'])
  item.click()
  expect(feedback.sheet?.items).toEqual(['删除'])
})
