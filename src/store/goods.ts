import { reactive, toRefs } from 'vue'
import { defineStore } from 'pinia'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { setters } from './setters'
import type { Id } from '@/utils/wire'

/** An SKU that a group can buy. */
interface GroupBuySku {
  gid: Id
  specValue: unknown
}

/** The goods detail and how its goods are about to be bought. */
export const useGoodsStore = /* @__PURE__ */ defineStore('goods', () => {
  const state = reactive({
    goodsInfo: {} as object,
    price: '0.00',
    isStock: false,
    /** the goods can be bought */
    grad_bg: false,
    currentRelevance: '' as unknown,

    /** the chooser of variants is open, with which buttons */
    showWrap: false,
    showSureBtn: '',

    /** the goods can be bought by a group, and the user is about to do so, joining the group of this order */
    isSpell: false,
    isSpellBtn: false,
    pinHeadOrderSn: '',
    pinGoodsSpec: [] as GroupBuySku[],
    groupBuyId: 0 as Id,

    /** a flash sale with its prices in fen */
    isSecKill: false,
    secKillName: '',
    secKillAllPrice: '' as Id,
    secKillPrice: '' as Id,
    secKillCid: '' as Id,

    /** a help-to-buy activity and its poster */
    param_power_id: '' as Id,
    posterShow: false,
    posterQrCode: '',

    /** how the app was last brought to the front */
    scene: '' as Id,
    /** the video or live room that the user came from */
    videoScene: '',
  })

  const plain = setters(state, {
    SET_PRICE: 'price',
    SET_PARAM_POWER_ID: 'param_power_id',
    SET_POSTER_SHOW: 'posterShow',
    SET_CURRENT_RELEVANCE: 'currentRelevance',
    SET_IS_SPELL: 'isSpell',
    SET_GRAD_BG: 'grad_bg',
    SET_SHOW_SURE_BTN: 'showSureBtn',
    SET_IS_SPELL_BTN: 'isSpellBtn',
    SET_PIN_HEAD_ORDERSN: 'pinHeadOrderSn',
    SET_PIN_GOODS_SPEC: 'pinGoodsSpec',
    SET_POSTER_QRCODE: 'posterQrCode',
    SET_GROUP_BUY_ID: 'groupBuyId',
    SET_GOODS_INFO: 'goodsInfo',
    SET_IS_SECKILL: 'isSecKill',
    SET_SECKILL_NAME: 'secKillName',
    SET_SECKILL_PRICE: 'secKillPrice',
    SET_SECKILL_ALL_PRICE: 'secKillAllPrice',
    SET_SECKILL_CID: 'secKillCid',
    SET_SCENE: 'scene',
    SET_VIDEO_SCENE: 'videoScene',
    SET_IS_STOCK: 'isStock',
  })

  return {
    ...toRefs(state),
    ...plain,
    SET_SHOW_WRAP(open: boolean) {
      state.showWrap = open
      if (!open) state.pinGoodsSpec = []
    },

    /** `group` names an open group and who joins it. */
    async getGroupBuySkus(skuId: Id, group?: { userId?: string; openId?: string; pinOrderSn: string }) {
      const query = { skuId, channelId: 5, ...group }
      const reply = await $http.local.get<Reply<GroupBuySku[] | null>>($api.getgroupBuySkus, query)
      state.pinGoodsSpec = reply.data ?? []
      return reply
    },
  }
})
