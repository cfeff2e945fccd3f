import { subject, table } from '../core'
import { LIN } from '../data/users'

const groupLeaders = table('groupLeaders', () => [{ userId: LIN }])

export default subject({
  'GET /mall/community-group/is-group': ({ me }) => ({
    is_group: groupLeaders.some(({ userId }) => userId === me.userId),
  }),
})
