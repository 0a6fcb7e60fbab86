import type { GoodsItem } from '@/api/goods'
import { BookDeliveryType, BusinessType, PromotionTempType, StockStatus } from '@/constants/goods'
import { settings } from '@/constants/settings'

const picture = (name: string) => `${settings.filesUrl}/xcx/goods/${name}.png`

const cherries: GoodsItem = {
  goods_id: '1',
  name: '智利车厘子 500g',
  pic_url: picture('tray_cherries_2'),
  memo: ['果径28mm+', '500g'],
  business_type: BusinessType.INSTANT_DELIVERY,
  tab_type: BusinessType.INSTANT_DELIVERY,
  retail_price: '49.90',
  quantity: 50,
  cart_num: 0,
}

const LONG_NAME = '东海野生大黄鱼（宁德直采，活水暂养，到店现杀）鲜冻锁鲜装 400g×2条'
const slots = [{ date: '2030-05-01', period: ['09:00-12:00', '14:00-18:00'] }]

/** A goods in all kinds of states that a goods card has to show, by the state's name. */
export const EXAMPLES: Record<string, GoodsItem> = {
  普通: cherries,
  购物车里有: { ...cherries, cart_num: 3, promotion_price: 39.9 },
  购物车里很多: { ...cherries, cart_num: 99, retail_price: 1288.88, promotion_price: 1088.05 },
  数量未知: { ...cherries, cart_num: undefined },
  样样都有: {
    ...cherries,
    name: LONG_NAME,
    pic_url: picture('tray_fish_3'),
    memo: ['宁德直采', '活水暂养', '到店现杀', '支持去鳞去内脏'],
    tab_type: BusinessType.HOUR_NATIONWIDE_DELIVERY,
    is_private_brand: 1,
    warehouse_type_name: '冷藏',
    warehouse_type_color: '#378FFF',
    is_new: 1,
    retail_price: '1588.80',
    promotion_price: '1288.80',
    weight_unit_price: '12.50',
    goods_batch_end_date: '05月03日到期',
    goods_tag: '回头客超过一万人的好货',
    promotion_label: [{ short_name: '限时8折', limit_buy: '限购5件' }],
    quantity: 2,
    new_user_coupon_tag: '满99减20',
    goods_rank: { rank_id: '1', name: '海鲜水产热销榜第1名' },
    cart_num: 2,
  },
  限时抢购: {
    ...cherries,
    temp_type: PromotionTempType.FLASH_SALE,
    less_quantity_rate: 37,
    limit_desc: '每人限购2件',
    discount_desc: '直降20元',
    promotion_price: 29.9,
  },
  抢光了: { ...cherries, temp_type: PromotionTempType.FLASH_SALE, less_quantity_rate: 0, promotion_price: 29.9 },
  补货中: { ...cherries, is_lack: StockStatus.OUT_OF_STOCK, quantity: 0 },
  没有图片: { ...cherries, pic_url: undefined, memo: undefined, name: '门店自制豆浆' },
  图片打不开: { ...cherries, pic_url: 'https://127.0.0.1:1/none.png' },
  多规格: { ...cherries, spu_id: 12, retail_price: '1288.80', market_price: 1588 },
  临期特价: { ...cherries, temporary_goods_id: '2', temporary_goods_price: '19.9', expires_promotion_type_title: '临期特惠' },
  预售: {
    ...cherries,
    name: '端午手作鲜肉粽礼盒 6只装',
    pic_url: picture('box_cooked-rice_1'),
    business_type: BusinessType.PRE_SALE,
    tab_type: BusinessType.PRE_SALE,
    book_config: { book_delivery_type: BookDeliveryType.DELIVERY_AND_STORE_PICKUP, book_delivery_at_name: '明日起可选送达时间', delivery_time_range: slots },
  },
  尝鲜价: { ...cherries, taste_fresh_bill_id: '7', taste_fresh_price: '9.9', market_price: 59 },
  首单价: { ...cherries, first_sale: 1, promotion_price: 9.9 },
  新人券: { ...cherries, new_user_coupon_tag: '满59减10' },
}
