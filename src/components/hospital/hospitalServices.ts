import type { GoodsItem } from '@/domain/goods/listedGoods'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import type { MallReply } from '@/utils/appRequest'
import { demand } from '@/utils/askFor'
import { askForPair } from '@/utils/services/endpoint'

/* What a hospital sells through the mall, which knows it by a number of its own (`hospitalInternetId`). */

/** 0 medical, 1 washing and grooming. */
export type ServiceKind = 0 | 1

export interface ServiceClass {
  gc_id: Id
  gc_name: string
  gc_parent_id: Id
  children?: ServiceClass[] | null
}

const askForClasses = askForPair<MallReply<ServiceClass[] | null>>('mall', 'get', $api.getHosClassList)

export async function loadClassTree(chain_id: Id, kind: ServiceKind): Promise<ServiceClass[]> {
  const { datas } = await demand(askForClasses({ chain_id, type: kind }))
  return Array.isArray(datas) ? datas : []
}

/** The classes of a kind. Those of washing and grooming are the children of the second entry; the first one means all. */
export async function loadClasses(chain_id: Id, kind: ServiceKind): Promise<ServiceClass[]> {
  const tree = await loadClassTree(chain_id, kind)
  return (kind === 0 ? tree : tree[1]?.children) ?? []
}

export interface HospitalService extends GoodsItem {
  goods_id: Id
  goods_salenum?: Id
}
export const getServicesApi = askForPair<
  MallReply<{ data?: HospitalService[] | null; total?: number; current_page?: number; last_page?: number } | null>
>('mall', 'get', $api.getHosVrGoodsList)
