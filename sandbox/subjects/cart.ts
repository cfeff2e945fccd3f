import { subject } from '../core'

/** Every sign-in asks for the cart; nothing lies in it as long as the sandbox has no goods. */
export default subject({
  'mall member_cart/cart_list': ({ me }) => ({ cart_count: 0, cart_list: [], sum: '0.00', userid: me.userId }),
  'mall member_cart/cart_count': () => ({ cart_count: 0 }),
})
