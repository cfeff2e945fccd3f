import { enableAutoUnmount, mount } from '@vue/test-utils'
import { defineComponent, h, ref, shallowReactive } from 'vue'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import CountDown from '@/components/control/CountDown.vue'
import { PAGE } from '@/platform/pageEvents'
import type { Page } from '@/platform/pages'
import { useCountdown } from './useCountdown'

const START = new Date('2024-05-01T08:00:00+08:00')
beforeEach(() => void vi.useFakeTimers({ now: START }))
afterEach(() => void vi.useRealTimers())
enableAutoUnmount(afterEach)

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)
/** The phone sleeps: time passes, timers do not run. */
const sleep = (seconds: number) => vi.setSystemTime(Date.now() + seconds * 1000)
const onPage = (page: Partial<Page>) => ({ global: { provide: { [PAGE as symbol]: page } } })

describe('useCountdown', () => {
  function countTo(deadline: () => number | undefined, ended = vi.fn(), page: Partial<Page> = {}) {
    const view = mount(
      defineComponent(() => {
        const seconds = useCountdown(deadline, ended)
        return () => h('p', seconds.value)
      }),
      onPage(page),
    )
    return { view, ended }
  }

  it('is right again after the phone slept, and ends once', async () => {
    const { view, ended } = countTo(() => START.getTime() + 900_000)
    await pass(1)
    expect(view.text()).toBe('899')
    sleep(600)
    await pass(1)
    expect(view.text()).toBe('298')
    await pass(298)
    expect(view.text()).toBe('0')
    expect(ended).not.toHaveBeenCalled()
    await pass(5)
    expect(ended).toHaveBeenCalledTimes(1)
  })

  it('reports no end of a deadline that had passed before, or that was removed', async () => {
    const over = countTo(() => START.getTime() - 1)
    const deadline = ref<number | undefined>(START.getTime() + 5000)
    const paid = countTo(() => deadline.value)
    await pass(2)
    deadline.value = undefined
    await pass(9)
    expect(over.ended).not.toHaveBeenCalled()
    expect(paid.ended).not.toHaveBeenCalled()
  })

  it('reports the end only when its page shows again', async () => {
    const page = shallowReactive<Partial<Page>>({ phase: 'covered' })
    const { ended } = countTo(() => START.getTime() + 5000, undefined, page)
    await pass(60)
    expect(ended).not.toHaveBeenCalled()
    page.phase = 'shown'
    await pass(0)
    expect(ended).toHaveBeenCalledTimes(1)
  })
})

describe('CountDown', () => {
  const shown = (props: object) => mount(CountDown, { props, ...onPage({}) })
  const rests = (view: ReturnType<typeof shown>) => view.emitted('countDownTimeOut')

  it('counts the given seconds down and reports the end', async () => {
    const view = shown({ rest_time: 3 })
    const texts: string[] = []
    for (let tick = 0; tick < 4; tick++) {
      await pass(1)
      texts.push(view.text().slice(-2))
    }
    expect(texts).toEqual(['02', '01', '00', '00'])
    expect(view.text()).toBe('00:00:00:00')
    expect(rests(view)).toEqual([[0]])
  })

  it.each<[case_: string, props: object, text: string]>([
    ['to a payment deadline', { pay_end_time: '2024-05-01 08:01:05', end_time: '2030-01-01 00:00:00' }, '00:00:01:05'],
    [
      'to the start while it lies ahead',
      { start_time: '2024-05-01 09:00:00', end_time: '2030-01-01 00:00:00' },
      '00:01:00:00',
    ],
    ['then to the end', { start_time: '2024-05-01 07:00:00', end_time: '2024-05-02 10:00:00' }, '01:02:00:00'],
    [
      'by the clock of the service',
      { now_time: '2024-05-01 10:00:00', end_time: '2024-05-01 10:00:09' },
      '00:00:00:09',
    ],
    ['days as a number', { rest_time: 93600, daySpecial: true }, '1天02:00:00'],
    ['days as two digits', { rest_time: 93600, daySpecial2: true }, '01天02:00:00'],
    ['no day at all', { rest_time: 7200, daySpecial: true }, '02:00:00'],
    ['a caption', { rest_time: 7200, daySpecial: true, desType: '剩余' }, '剩余02:00:00'],
  ])('counts %s', (_, props, text) => {
    expect(shown(props).text()).toBe(text)
  })

  it('reports by how much a time was over from the start', async () => {
    const view = shown({ pay_end_time: '2024-05-01 07:00:00' })
    await pass(3)
    expect(rests(view)).toEqual([[-3600]])
    expect(view.text()).toBe('00:00:00:00')
  })

  it('starts anew with a new time of the service', async () => {
    const view = shown({ now_time: '2024-05-01 08:00:00', pay_end_time: '2024-05-01 08:00:30' })
    await pass(10)
    await view.setProps({ now_time: '2024-05-01 08:00:29' })
    expect(view.text()).toBe('00:00:00:01')
  })
})
