/*
 * Ties each purpose of the code to a page title, a page path and the function that saves the
 * number; both backup scenes share one path and one function, and `Scene` follows the keys.
 */
import { saveLoginNumber, saveBackupNumber } from './saving'

/** What the code is for. */
export const scenes = {
  mainEdit: { title: '换绑手机号', start: '/app/center/edit-phone/main-new-phone/index', save: saveLoginNumber },
  standbyEdit: {
    title: '修改手机号',
    start: '/app/center/edit-phone/standby-selected/index?type=edit',
    save: saveBackupNumber,
  },
  standbyAdd: {
    title: '新增备选手机号',
    start: '/app/center/edit-phone/standby-selected/index?type=edit',
    save: saveBackupNumber,
  },
}
export type Scene = keyof typeof scenes
