import { Capacitor } from '@capacitor/core'
import { showActionSheet, showModal, showToast } from './feedback'
import { getSetting } from './permission'
import { failureText } from './result'
import { base64Of, extensionOf, isKept, keepFile } from './tempFiles'
import { downloadFile, type PhoneFailure } from './transfer'

const fail = (call: string, reason: string): PhoneFailure => ({ errMsg: `${call}:fail ${reason}` })

// ------------------------------------------------------------------------------------------------------------- choose

export type PictureSource = 'album' | 'camera'

const CANCELLED = fail('chooseImage', 'cancel')

/**
 * Lets the user take a photo or choose pictures, `count` at most. Answers with the paths of the files; rejects with
 * "chooseImage:fail cancel" when the user chooses none.
 */
export async function chooseImage({ count = 9, source }: { count?: number; source?: PictureSource } = {}) {
  const files = Capacitor.isNativePlatform() ? await chooseOnPhone(count, source) : await chooseInBrowser(count, source)
  if (!files.length) throw CANCELLED
  return { tempFilePaths: files.map(keepFile) }
}

async function chooseOnPhone(count: number, source?: PictureSource) {
  const sources: PictureSource[] = ['camera', 'album']
  const chosen = source ?? sources[await showActionSheet(['拍照', '从相册选择'])]
  if (!chosen) throw CANCELLED
  const { Camera, CameraResultType, CameraSource } = await import('@capacitor/camera')
  const single = { resultType: CameraResultType.Uri, quality: 90 }
  try {
    // Android lets the user choose any number where one is the limit
    const photos =
      chosen === 'album' && count > 1
        ? (await Camera.pickImages({ limit: count, quality: 90 })).photos
        : [await Camera.getPhoto({ ...single, source: chosen === 'album' ? CameraSource.Photos : CameraSource.Camera })]
    const paths = photos.flatMap(({ webPath }) => webPath ?? []).slice(0, count)
    return await Promise.all(paths.map(async path => (await fetch(path)).blob()))
  } catch (error) {
    const reason = failureText(error)
    if (/cancel/i.test(reason)) throw CANCELLED
    const isRefused = /denied|permission/i.test(reason)
    // the phone itself says nothing, and the pages leave it to the phone
    showToast(isRefused ? '请在手机的系统设置中，允许Tavro宠物使用相机和照片' : '图片没有加载出来，请重新选择', {
      duration: 3000,
    })
    throw fail('chooseImage', isRefused ? 'auth deny' : reason)
  }
}

async function chooseInBrowser(count: number, source?: PictureSource) {
  // A browser opens its file dialog only right after a tap.
  if (navigator.userActivation?.isActive === false) {
    const answer = await showModal({ title: '选择图片', content: '请选择要使用的图片', confirmText: '去选择' })
    if (answer !== 'confirm') throw CANCELLED
  }
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = 'image/*'
  input.multiple = count > 1
  input.hidden = true
  if (source === 'camera') input.capture = 'environment'
  document.body.append(input)
  await new Promise<void>(resolve => {
    input.onchange = input.oncancel = () => resolve()
    input.click()
  })
  input.remove()
  const pictures = [...(input.files ?? [])].filter(({ type }) => type.startsWith('image/'))
  if (input.files?.length && !pictures.length) showToast('请选择图片文件')
  if (pictures.length > count) showToast(`最多选择${count}张图片`)
  return pictures.slice(0, count)
}

// --------------------------------------------------------------------------------------------------------------- read

/** A picture ready to be drawn. One from the web is fetched first, so that a canvas it is drawn on can be exported. */
export async function loadPicture(src: string) {
  const path = isKept(src) ? src : (await downloadFile(src)).tempFilePath
  const picture = new Image()
  picture.src = path
  await picture.decode()
  return { picture, path }
}

/** Size and local path of a picture. */
export async function getImageInfo(src: string) {
  try {
    const { picture, path } = await loadPicture(src)
    return { width: picture.naturalWidth, height: picture.naturalHeight, path }
  } catch (error) {
    throw fail('getImageInfo', failureText(error))
  }
}

// --------------------------------------------------------------------------------------------------------------- save

async function saveOnPhone(file: Blob, name: string) {
  const { Directory, Filesystem } = await import('@capacitor/filesystem')
  const data = await base64Of(file)
  if (Capacitor.getPlatform() === 'android') {
    const path = `Pictures/Tavro/${name}`
    await Filesystem.writeFile({ path, data, directory: Directory.ExternalStorage, recursive: true })
    return
  }
  // On an iPhone only the share sheet can save a picture to the album.
  const { uri } = await Filesystem.writeFile({ path: name, data, directory: Directory.Cache })
  const { Share } = await import('@capacitor/share')
  await Share.share({ files: [uri] })
}

function saveInBrowser(file: Blob, name: string) {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}

/**
 * Puts a picture into the phone's album; a browser downloads it. Rejects with "saveImageToPhotosAlbum:fail auth deny"
 * when the user does not allow it.
 */
export async function saveImageToAlbum(src: string) {
  const call = 'saveImageToPhotosAlbum'
  const { authSetting } = await getSetting()
  if (authSetting['scope.writePhotosAlbum'] === false) throw fail(call, 'auth deny')
  try {
    const path = isKept(src) ? src : (await downloadFile(src)).tempFilePath
    const file = await (await fetch(path)).blob()
    const name = `tavro-${Date.now()}${extensionOf(file.type) || '.png'}`
    if (Capacitor.isNativePlatform()) await saveOnPhone(file, name)
    else saveInBrowser(file, name)
  } catch (error) {
    const reason = failureText(error)
    if (/denied|permission/i.test(reason)) throw fail(call, 'auth deny')
    throw fail(call, /cancel/i.test(reason) ? 'cancel' : reason)
  }
}

/** What a long press on a picture offers. */
export async function showPictureMenu(src: string) {
  if ((await showActionSheet(['保存图片'])) !== 0) return
  try {
    await saveImageToAlbum(src)
    showToast('保存成功', { icon: 'success' })
  } catch (error) {
    const reason = failureText(error)
    if (reason.endsWith('auth deny')) showToast('需要您授权保存相册')
    else if (!reason.endsWith('cancel')) showToast('未保存')
  }
}
