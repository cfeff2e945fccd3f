// @vitest-environment node
import { expect, it, vi } from 'vitest'
import { findBill, issueBill, payBill, whenPaid } from './bills'

// The second `payBill` stops at the `paid` flag, which leaves one call. The listener for `card`
// shows that a bill reaches only its own kind.
it('tells the kind of a bill once that it is paid, however often it is paid', () => {
  const [mall, card] = [vi.fn(), vi.fn()]
  whenPaid('mall', mall)
  whenPaid('card', card)
  const reference = issueBill({ kind: 'mall', order: '8001', title: '猫罐头', amount: 8990 })
  payBill(findBill(reference)!)
  payBill(findBill(reference)!)
  expect(mall.mock.calls).toEqual([[expect.objectContaining({ order: '8001', amount: 8990 })]])
  expect(card).not.toHaveBeenCalled()
})
