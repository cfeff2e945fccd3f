/** Stands under the rules of every campaign with collectibles. */
export const collectibleNotice =
  'Tavro数字藏品为虚拟数字商品，非实物。领取前需完成身份验证。藏品的知识产权及其他权利归发行方或权利人所有，未经许可不得用于商业用途。严禁炒作、场外交易或以任何非法方式使用。同一身份对同一款藏品限领一份。'
