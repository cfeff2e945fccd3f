import { reactive, toRefs } from 'vue'
import { $api } from '@/utils/api'
import { $http, type MallReply, type Reply } from '@/utils/appRequest'
import { rememberUser } from '@/utils/appRequest/session'
import { getHealthyValueApi } from '@/utils/services/member'
import { setters } from '../setters'
import type { MemberInfo, NewPersonConfig } from '../types'

const unknownMember = () => ({
  memberInfo: {} as MemberInfo,
  /** whether widgets for new users may show, as the mall decides */
  isNewUser: null as boolean | null,
  /** 1 new user; 2 and 3 no longer; 0 not asked yet */
  isNewPerson: 0,
  newPersonActive: false,
})

/** What the member and new-user services say of the signed-in user. */
export function memberState(user: { isLogin: boolean }) {
  const state = reactive({
    ...unknownMember(),
    /** banners of the new-user zone */
    newPersonConfig: {} as NewPersonConfig,
  })

  return {
    ...toRefs(state),
    ...setters(state, {
      SET_MEMBER_INFO: 'memberInfo',
      UPDATE_NEW_PERSON: 'isNewPerson',
      SET_NEW_PERSON_ACTIVE: 'newPersonActive',
      SET_NEW_PERSON_CONFIG: 'newPersonConfig',
    }),
    UPDATA_NEW_USER({ isNewUser }: { isNewUser: boolean }) {
      state.isNewUser = isNewUser
    },
    forgetMember() {
      Object.assign(state, unknownMember())
    },

    async getMemberInfo() {
      const isSameUser = rememberUser()
      const reply = await getHealthyValueApi({}, { hideError: true })
      if (isSameUser()) state.memberInfo = reply
    },

    /** Asks the mall whether the user is new. Once the answer was 3, the same user is not asked about again. */
    async getIsNewPerson(): Promise<number | undefined> {
      if (state.isNewPerson === 3 && user.isLogin) return
      const isSameUser = rememberUser()
      const { datas } = await $http.mall.get<MallReply<{ newcomer_tag: number; activity_exist: boolean }>>(
        $api.getNewPersonFlag,
        {},
        { hideError: true },
      )
      if (isSameUser()) {
        state.isNewPerson = datas.newcomer_tag
        state.newPersonActive = datas.activity_exist
      }
      return datas.newcomer_tag
    },

    async getNewPersonConfig() {
      const reply = await $http.local.get<Reply<NewPersonConfig | null>>(
        $api.getNewPersonBanner,
        {},
        { hideError: true },
      )
      state.newPersonConfig = reply.data ?? {}
      return reply
    },
  }
}
