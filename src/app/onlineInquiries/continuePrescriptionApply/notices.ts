import { $conf } from '@/config/subscribe'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { askQuietly } from '@/utils/askFor'
import { askForPair } from '@/utils/services/endpoint'

const postNotices = askForPair('online', 'post', $api.getMessageSubscribe)

/** Orders the accepted notices about a request: they tell the user how it goes on. */
export async function subscribeTo(accepted: string[] = [], subscribe_code = '') {
  const { openId: open_id } = useRootStore().userinfo
  const data = $conf.templateId.prescription
    .filter(({ template_id }) => accepted.includes(template_id))
    .map(({ template_id, type: template_type }) => ({ open_id, subscribe_code, template_type, template_id }))
  if (data.length) await askQuietly(postNotices({ message_channel: 'tavro', data }))
}
