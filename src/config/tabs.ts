import type { Component } from 'vue'
import type { RouteRecord } from './routes'

interface Tab {
  text: string
  path: string
  icon: 'home' | 'health' | 'member' | 'mall' | 'me'
  record: RouteRecord
  load: () => Promise<{ default: Component }>
}

/** The five tabs at the bottom, in their order. Their pages are known from the start; all others come on demand. */
export const tabs: readonly Tab[] = [
  {
    text: '首页',
    path: 'pages/tabs/index',
    icon: 'home',
    record: { title: 'Tavro宠物', pullDown: true },
    load: () => import('../pages/tabs/index.vue'),
  },
  {
    text: '健康',
    path: 'pages/tabs/hospital',
    icon: 'health',
    record: { title: '健康', pullDown: true },
    load: () => import('../pages/tabs/hospital.vue'),
  },
  {
    text: '会员',
    path: 'pages/tabs/member',
    icon: 'member',
    record: { title: '会员中心' },
    load: () => import('../pages/tabs/member.vue'),
  },
  {
    text: '商城',
    path: 'pages/tabs/mall',
    icon: 'mall',
    record: { title: '商城' },
    load: () => import('../pages/tabs/mall.vue'),
  },
  {
    text: '我的',
    path: 'pages/tabs/center',
    icon: 'me',
    record: { title: '我的' },
    load: () => import('../pages/tabs/center.vue'),
  },
]

/** Index of the member tab, which the phone system or the server can hide. */
export const MEMBER_TAB = 2
