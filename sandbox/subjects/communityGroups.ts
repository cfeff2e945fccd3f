import { subject } from '../core'
import { communityGroups, findGroup, shownGroup } from '../data/communityGroups'

export default subject({
  'GET /mall/community-group/is-group': ({ me }) => ({
    is_group: communityGroups.some(({ userId }) => userId === me.userId),
  }),

  'GET /mall/community-group/detail': ({ user, text, refuse }) => {
    const group = findGroup(text('id'))
    return group ? shownGroup(group, user) : refuse('拼团不存在')
  },
})
