import { showModal } from '@/platform/feedback'
import { getSetting, openSetting } from '@/platform/permission'
import { decoratePromise } from '@/platform/result'
import { useAuthStore } from '@/store/auth'

/*
 * What the app says before it asks for a permission. The names exported here are an interface that others rely on: they
 * stay, also where the app itself has no caller.
 */

/** Explains what the camera is for, until the user has agreed once. Answers whether they agree. */
export async function cameraDialog(): Promise<boolean> {
  const auth = useAuthStore()
  if (auth.hasCameraAuthed) return true
  const answer = await showModal({
    title: '“Tavro宠物”想使用您的摄像头',
    content:
      '我们将通过使用您的摄像头拍摄照片和视频，用于拍摄和上传图片和视频凭证、商品评价图片、售后证明等。如果您拒绝，将无法使用上述功能，但不影响您使用Tavro宠物的其他功能。',
    confirmText: '去设置',
    confirmColor: '#FFB414',
  })
  if (answer !== 'confirm') return false
  auth.setCameraAuth(true)
  return true
}

/**
 * Whether the app may use a permission. One that was refused can be given in the settings, which the user is offered;
 * one that the app has not asked for yet counts as given.
 */
export async function doSettings({
  scope = 'scope.camera',
  content = '您需要授权相机功能才能使用，是否跳转到设置页',
} = {}): Promise<boolean> {
  const [error, setting] = await decoratePromise(getSetting())
  if (error) {
    console.error('The permissions could not be read', error)
    return false
  }
  if (setting.authSetting[scope] !== false) return true
  if ((await showModal({ title: '温馨提示', content })) !== 'confirm') return false
  const [, changed] = await decoratePromise(openSetting())
  return changed?.authSetting[scope] === true
}
