import type { Id } from '@/utils/wire'

export const shipmentTexts = {
  carrier: '快递公司',
  noCarrier: '请选择快递公司',
  number: '快递单号',
  submit: '提交',
}

/** What `ShipmentForm` and its sheet need to know. */
export interface ShipmentProps {
  /** for the carriers to choose from */
  ask: () => Promise<{ id: Id; name: string }[]>
  /** Answers whether the form can close. */
  send: (shipment: { carrier: Id; number: string }) => Promise<boolean>
  /** what is wrong with the number of the parcel; the rule of the mall by default */
  validate?: (number: string) => string | undefined
  /** other words for the rows and the button */
  texts?: typeof shipmentTexts
  /** what was sent before */
  carrierName?: string
  number?: string
  /** number of the request, on a page that shows several */
  request?: string
}
