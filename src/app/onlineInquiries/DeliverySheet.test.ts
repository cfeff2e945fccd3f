import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { afterEach, expect, it } from 'vitest'
import { PAGE } from '@/platform/pageEvents'
import { newPage } from '@/platform/pages/page'
import { fakeServices, restart } from '@/store/fakeServices'
import type { PrescriptionRecord } from '@/utils/services/consultations'
import DeliverySheet from './DeliverySheet.vue'

const prescription = (prescription_code: string) =>
  ({ prescription_code, tavro_shipping_address: `家 ${prescription_code}` }) as PrescriptionRecord
const [first, second] = [prescription('A'), prescription('B')]

let sheet: VueWrapper<InstanceType<typeof DeliverySheet>> | undefined
afterEach(() => sheet?.unmount())

/** Opens the page; once more is what a reload does. */
function start() {
  const page = newPage({ route: 'app/prescriptions', query: {}, carry: {}, record: {}, tab: undefined })
  sheet?.unmount()
  sheet = mount(DeliverySheet, { global: { provide: { [PAGE as symbol]: page }, stubs: { teleport: true } } })
  return {
    async open(record: PrescriptionRecord) {
      sheet!.vm.open(record)
      await flushPromises()
      return sheet!.find('.place').text()
    },
    choose: (address: string) => page.takers.get('checkAddressChange')!.forEach(take => take({ address } as never)),
  }
}

it('brings the medicines of one prescription only to the address that was chosen for it over a reload', async () => {
  localStorage.clear()
  fakeServices()
  restart()
  expect(await start().open(first)).toContain('家 A')
  const { open, choose } = start()
  choose('奶奶家')
  expect(await open(second)).toContain('家 B')
  expect(await open(first)).toContain('奶奶家')
  expect(await open(first)).toContain('家 A')
})
