import { table, time } from '../core/state'

export interface User {
  userId: string
  /** signs in with it */
  userMobile: string
  userName: string
  userAvatar: string
  /** 1 male, 2 female; a new user has not said it */
  userSex: number | null
  userBirthday: string
  firstRaisesPet: string
  province: string
  city: string
  area: string
  openId: string
  unionId: string
  /** 1 new to the mall, 2 no longer, 3 has ordered */
  newcomerTag: number
  /** decides the member level */
  healthValue: number
}

const blank = {
  userName: '',
  userAvatar: '',
  userSex: null,
  userBirthday: '',
  firstRaisesPet: '',
  province: '',
  city: '',
  area: '',
  newcomerTag: 1,
  healthValue: 0,
}

/** The account of a number that signs in for the first time. */
export const newUser = (userMobile: string, id: string | number): User => ({
  ...blank,
  userId: `U${id}`,
  userMobile,
  openId: `o-sandbox-${id}`,
  unionId: `u-sandbox-${id}`,
})

/** A user with records of every kind. */
export const LIN = 'U1001'
/** A new user without any records. */
export const NEWCOMER = 'U1002'

export const isMobile = (text: string) => /^1\d{10}$/.test(text)

/** The code of every text message, since none are sent. */
export const SMS_CODE = '123456'

export const users = table<User>('users', () => [
  {
    ...newUser('13800000001', 1001),
    userName: '林小满',
    userAvatar: '/sandbox-picture/avatar/girl-lin.png',
    userSex: 2,
    userBirthday: '1994-05-20 00:00:00',
    firstRaisesPet: `${time().subtract(6, 'year').format('YYYY-MM')}-01 00:00:00`,
    province: '北京',
    city: '北京市',
    area: '朝阳区',
    newcomerTag: 3,
    healthValue: 2680,
  },
  { ...newUser('13800000002', 1002), userName: '新朋友' },
])
