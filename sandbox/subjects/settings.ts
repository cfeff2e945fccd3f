import { subject } from '../core'
import { payPasswords } from '../data/payPasswords'

export default subject({
  'POST /pay/account/pwd/query': ({ me, answer }) =>
    answer(null, { is_pwd: payPasswords.some(({ userId }) => userId === me.userId) }),
})
