/*
 * Checks that the category list keeps the user's choice when its classes are loaded again, and
 * falls back to '' once the chosen class is gone.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it } from 'vitest'
import { PAGE } from '@/platform/pageEvents'
import { fakeServices, restart } from '@/store/fakeServices'
import { useRootStore } from '@/store/root'
import CategoryList from './CategoryList.vue'

beforeEach(() => {
  localStorage.clear()
  restart()
})

it('keeps the chosen class after a sign-in, as long as it is there', async () => {
  const classes = (...ids: string[]) => ({ code: 200, data: ids.map(gc_ids => ({ gc_name: gc_ids, gc_ids })) })
  const services = fakeServices()
  const path = '/product-api/product/shop-cate/list-by-classify'
  services.answers[path] = classes('1', '2')
  const list = mount(CategoryList, { global: { provide: { [PAGE as symbol]: { listeners: new Map() } } } })
  await flushPromises()
  // One chip precedes those of the classes, so index 2 is class '2'.
  await list.findAll('.kv-chip')[2]!.trigger('click')
  useRootStore().isLogin = true
  await flushPromises()
  // The sign-in adds no third event, so the parent does not reload goods for an unchanged choice.
  expect(list.emitted('getCategory')).toEqual([[''], ['2']])

  services.answers[path] = classes('1')
  useRootStore().isLogin = false
  await flushPromises()
  expect(list.emitted('getCategory')!.at(-1)).toEqual([''])
})
