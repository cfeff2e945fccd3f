import type { Ref } from 'vue'
import { useSubmit } from '@/hooks/guards'
import { useIsInFront, useWhenInFront } from '@/hooks/whenInFront'
import { usePage } from '@/platform/pageEvents'
import type { PageQuery } from '@/platform/pages'
import { useCityInfoStore } from '@/store/cityInfo'
import { useRootStore } from '@/store/root'
import type { Pet } from '@/store/types'
import { $api } from '@/utils/api'
import { accepted as isAccepted } from '@/utils/accepted'
import { askQuietly, readReply, tellRefusal, wasLost } from '@/utils/askFor'
import { showMayBeSent } from '@/utils/mayBeSent'
import { replace } from '@/utils/router'
import { askForPair } from '@/utils/services/endpoint'
import { showToast } from '@/utils/showToast'
import { callSubscribe } from '@/utils/subscribe'
import { decoded } from '@/utils/text'
import { applyForGreen, type GreenForm, validateGreenForm } from '../../greenChannel'

interface Form extends GreenForm {
  apply_wish_hospital_name: string
  pictures: string[]
}

const postNotices = askForPair('online', 'post', $api.getMessageSubscribe, { hideError: true })
/** type of the notices about an application */
const NOTICE = 11

const petFields = (pet: Pet | undefined) =>
  pet && {
    pet_name: pet.petName,
    pet_avatar: pet.petAvatar,
    pet_age: pet.ageStr,
    pet_birthday: pet.petBirthday,
    pet_kind_of: pet.petKindofStr,
    pet_neutering: pet.petNeutering,
    pet_sex: pet.petSex,
    pet_variety: pet.petVarietyStr,
  }

interface Context {
  query: PageQuery
  pet: Ref<Pet | undefined>
  clearDraft: () => void
}

/** Sends the application and opens its page. */
export function useApplication(form: Form, { query, pet, clearDraft }: Context) {
  const root = useRootStore()
  const page = usePage()

  const isInFront = useIsInFront()
  const whenInFront = useWhenInFront()
  return useSubmit(async () => {
    const problem = validateGreenForm(form)
    if (problem) return void showToast(problem)
    const accepted = await callSubscribe('templateId.greenServicePrcess')

    const { pictures, ...wish } = form
    const { location } = useCityInfoStore().positionCity
    const { wechatMobile, userName, openId } = root.userinfo
    const [reason, reply] = await readReply(
      applyForGreen({
        ...wish,
        apply_img: pictures.join(),
        apply_address_lat: String(location?.lat ?? ''),
        apply_address_lng: String(location?.lng ?? ''),
        member_mobile: wechatMobile,
        member_name: userName,
        order_source: 5,
        order_source_channel: 3,
        pet_id: query.pet_id,
        pack_name: decoded(query.pack_name),
        pack_id: Number(query.pack_id),
        sign_id: Number(query.sign_id),
        team_id: Number(query.team_id),
        ...petFields(pet.value),
      }),
      isAccepted,
    )
    if (reason) {
      const { sign_id: id, pack_name } = query
      const to = { path: '/app/pet/home-doctor/use-list/index', query: { id, pack_name } }
      return wasLost(reason) ? showMayBeSent(page, '申请', { text: '查看使用记录', to }) : tellRefusal(reason)
    }
    clearDraft()
    const id = reply.green_channel_id ?? reply.data?.green_channel_id ?? ''
    if (accepted.length) {
      const entry = { open_id: openId, subscribe_code: String(id), template_type: NOTICE }
      const data = accepted.map(template_id => ({ ...entry, template_id }))
      void askQuietly(postNotices({ is_new_version: false, message_channel: 'tavro', data }))
    }
    // this toast keeps taps away, also from the page of a user who has left
    if (isInFront()) await showToast('申请已提交')
    whenInFront(
      () => replace({ path: '/app/pet/home-doctor/green-channel-detail/index', query: { id } }),
      '申请已提交，请在家医服务的使用记录中查看',
    )
  })
}
