import { showModal } from '@/platform/feedback'
import { getLocation } from '@/platform/location'
import { currentPage } from '@/platform/pages'
import { openSetting } from '@/platform/permission'
import { decoratePromise } from '@/platform/result'
import { useCityInfoStore } from '@/store/cityInfo'
import { useLocationStore } from '@/store/location'

async function locate() {
  const [, found] = await decoratePromise(getLocation())
  if (!found) return undefined
  const location = { lat: found.latitude, lng: found.longitude }
  useLocationStore().SET_USER_LOCATION({ name: '', location })
  return location
}

/** The user's position: the one the app knows already, else the phone's, if the user allows it. */
export async function findPlace() {
  const known = useCityInfoStore().positionCity.location
  if (known?.lng) return known
  const page = currentPage()
  const found = await locate()
  if (found || currentPage() !== page) return found
  const answer = await showModal({
    title: '温馨提示',
    content: '请在手机设置-隐私-定位服务中开启定位，并允许Tavro宠物访问位置信息',
    showCancel: true,
    confirmText: '设置',
  })
  if (answer !== 'confirm') return undefined
  const { authSetting } = await openSetting()
  return authSetting['scope.userLocation'] ? locate() : undefined
}
