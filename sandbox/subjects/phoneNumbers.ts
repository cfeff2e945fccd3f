/*
 * Changes a user's login number and manages up to two backup numbers. Requests that enter a new
 * number go through checkNumber, which throws the refusal, so nothing is written after a failed
 * check. Numbers in `storeNumbers` wait for a choice: saving one or two of them fills `backups`
 * and clears the rest. Each change of login number leaves a row in `changes`, from which the
 * monthly limit is counted.
 */
import { type Call, remove, subject, table, time } from '../core'
import { isMobile, LIN, SMS_CODE, users } from '../data/users'

/** How often a login number may change in a month. */
const CHANGES = 2

interface BackupNumber {
  userId: string
  /** 1 or 2 */
  slot: number
  backupName: string
  backupMobile: string
}
const backups = table<BackupNumber>('backupNumbers')

/** Numbers from the hospitals' older system, until the user chooses which of them to keep. */
const storeNumbers = table('storeNumbers', () => [
  { userId: LIN, backup_name: '林小满', backup_cellphone: '13800000011' },
  { userId: LIN, backup_name: '林妈妈', backup_cellphone: '13800000012' },
  { userId: LIN, backup_name: '小满', backup_cellphone: '13800000013' },
])
const changes = table<{ userId: string; month: string }>('loginNumberChanges')

const month = () => time().format('YYYY-MM')

function checkCode({ text, refuse }: Call) {
  if (text('code') !== SMS_CODE) throw refuse('验证码错误或已过期')
}

/** The new number, unless the signed-in user cannot have it. */
function checkNumber({ me, text, refuse }: Call, asLogin: boolean) {
  const mobile = text('newMobile')
  if (!isMobile(mobile)) throw refuse('请填写正确的手机号码')
  // Comes before the search through users, which would find the caller's own row and report the
  // number as taken by another account.
  if (mobile === me.userMobile) throw refuse('该手机号是您当前的登录手机号', 4002)
  const isTaken = users.some(({ userMobile }) => userMobile === mobile)
  // Tested before the general case below, so that a login number gets its own message and code
  // 4004.
  if (asLogin && isTaken) throw refuse('该手机号已是其他账号的登录名，如需合并请联系客服', 4004)
  // Looks through the backups of every user, the caller's own included.
  if (isTaken || backups.some(({ backupMobile }) => backupMobile === mobile))
    throw refuse('该手机号已被使用，请换一个手机号', 4002)
  // Counts the rows of this calendar month: two in '2024-05' block a third, while in '2024-06' the
  // count starts at zero. Backup numbers have no such limit.
  if (asLogin && changes.filter(one => one.userId === me.userId && one.month === month()).length >= CHANGES)
    throw refuse('本月已变更2次手机号，请下个月再试', 4002)
  return mobile
}

export default subject({
  'POST /scrm-mini-api/user/sendSms': ({ me, text, refuse }) =>
    me && isMobile(text('mobile')) ? null : refuse('请填写正确的手机号码'),

  'POST /scrm-mini-api/user/verifySmsCode': call => {
    checkCode(call)
    return call.text('mobile') === call.me.userMobile ? null : call.refuse('请填写当前绑定的手机号')
  },

  'POST /scrm-mini-api/user/verifyMobileNum': call => {
    // Type 1 tests the number as a login number, any other as a backup. Nothing is reserved, so
    // the calls that save it check again.
    checkNumber(call, call.number('type') === 1)
    return null
  },

  // Sessions belong to a number, so this signs the user out.
  'POST /scrm-mini-api/user/updateMasterMobile': call => {
    checkCode(call)
    const { me } = call
    const mobile = checkNumber(call, true)
    // Logged only after the checks have passed, so refused attempts do not use up the month's
    // changes.
    changes.push({ userId: me.userId, month: month() })
    me.userMobile = mobile
    return null
  },

  'GET /scrm-mini-api/user/queryBackupMobiles': ({ me }) => {
    const older = storeNumbers.filter(({ userId }) => userId === me.userId)
    // Both slots are returned even when empty; an empty one has neither name nor number.
    const slots = [1, 2].map(slot => {
      const { backupName, backupMobile } =
        backups.find(kept => kept.userId === me.userId && kept.slot === slot) ?? ({} as Partial<BackupNumber>)
      return [slot, { backupName, backupMobile }]
    })
    // Source is 2 while older numbers still await a choice, otherwise 1.
    return { source: older.length ? 2 : 1, tavroMap: Object.fromEntries(slots), zlList: older }
  },

  'POST /scrm-mini-api/user/saveBackupMobiles': ({ me, body, refuse }) => {
    const known = storeNumbers.filter(({ userId }) => userId === me.userId)
    const list = (body.backupInfoList ?? []) as BackupNumber[]
    const isKnown = ({ backupMobile }: BackupNumber) =>
      known.some(({ backup_cellphone }) => backup_cellphone === backupMobile)
    // Every choice must be one of the user's older numbers. As saving removes those, a second call
    // finds none and is refused.
    if (!list.length || list.length > 2 || !list.every(isKnown)) return refuse('请选择一到两个手机号')
    remove(storeNumbers, ({ userId }) => userId === me.userId)
    remove(backups, ({ userId }) => userId === me.userId)
    // The place in the list decides the slot: the first number gets 1, the second 2.
    list.forEach(({ backupName, backupMobile }, index) =>
      backups.push({ userId: me.userId, slot: index + 1, backupName, backupMobile }),
    )
    return null
  },

  // `flag2` 1: none of the older numbers is right, so they are removed.
  'POST /scrm-mini-api/user/insertBackupMobile': call => {
    const { me, text, number, refuse } = call
    checkCode(call)
    const backupMobile = checkNumber(call, false)
    const slot = number('flag')
    if (!text('backupName')) return refuse('请输入姓名')
    if (![1, 2].includes(slot)) return refuse('最多保留两个备选手机号')
    if (number('flag2') === 1) remove(storeNumbers, ({ userId }) => userId === me.userId)
    // Clearing the slot first keeps one number per slot. The refusals stand above, so they leave
    // the old number in place.
    remove(backups, kept => kept.userId === me.userId && kept.slot === slot)
    backups.push({ userId: me.userId, slot, backupName: text('backupName'), backupMobile })
    return null
  },

  'POST /scrm-mini-api/user/removeBackupMobile': ({ me, number }) => {
    remove(backups, kept => kept.userId === me.userId && kept.slot === number('flag'))
    return null
  },
})
