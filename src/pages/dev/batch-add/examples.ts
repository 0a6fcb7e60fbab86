import type { BatchAddFailure } from '@/api/batch-add'
import type { GoodsDetail } from '@/api/goods-detail'
import { PromotionTempType, StockStatus } from '@/constants/goods'
import { settings } from '@/constants/settings'

const picture = (name: string) => `${settings.filesUrl}/xcx/goods/${name}.png`

const LONG_NAME = '东海野生大黄鱼（宁德直采，活水暂养，到店现杀）鲜冻锁鲜装 400g×2条'

const cherries: GoodsDetail = {
  goods_id: 'example-1',
  name: '智利车厘子 500g',
  pic_url: picture('tray_cherries_2'),
  retail_price: '49.90',
  goods_quantity: 20,
  cart_num: 2,
}

/** Goods that are in the cart already. */
export const IN_CART: GoodsDetail[] = [
  { ...cherries, promotion_label: [{ temp_type: PromotionTempType.PRODUCT, promotion_price: '39.9' }] },
  { ...cherries, goods_id: 'example-2', name: LONG_NAME, pic_url: picture('tray_fish_3'), retail_price: '1288.80', market_price: 1588, cart_num: 12, max_buy_number: 13 },
  { ...cherries, goods_id: 'example-3', name: '没有图片也没有划线价', pic_url: undefined, retail_price: 5 },
]

/** Goods that the service has refused. */
export const REFUSED: BatchAddFailure[] = [
  { goods_id: '1', name: '智利车厘子 500g', pic_url: picture('tray_cherries_2'), retail_price: '49.90', less_quantity: 3, cart_quantity: 0 },
  { goods_id: '2', name: LONG_NAME, pic_url: picture('tray_fish_3'), retail_price: '1288.80', less_quantity: 0, cart_quantity: 12, max_buy_number: 13 },
]

function value(id: number, value_name: string, retail_price = 0, note = '') {
  return { property_value_id: id, value_name, retail_price, quantity: retail_price ? 2 : 0, note }
}

/** Goods with all kinds of choices. */
export const TO_CHOOSE: (GoodsDetail & { userCount: number })[] = [
  {
    ...cherries,
    name: LONG_NAME,
    pic_url: picture('tray_fish_3'),
    userCount: 1,
    promotion_price: 9.9,
    property_list: [
      { goods_property_id: 1, property_name: '宰杀处理', valueList: [value(11, '鲜活不处理'), value(12, '去鳞去内脏', 1.5, '现杀约需十分钟'), value(13, '去鳞去内脏后切成适合清蒸或红烧的厚片', 2.25)] },
      { goods_property_id: 2, property_name: '配料', valueList: [value(21, '不要配料'), value(22, '姜葱料包', 0.75)] },
    ],
  },
  {
    ...cherries,
    goods_id: 'example-2',
    userCount: 5,
    temporary_goods: [
      { goods_id: 'example-2', retail_price: '49.90', specs_name: '' },
      { goods_id: 'example-3', retail_price: '19.9', specs_name: '05月03日到期', is_lack: StockStatus.OUT_OF_STOCK },
    ],
  },
]

/** The names of goods that the services sell. Some have options, a limit, few pieces left or none left. */
export const BOUGHT_TOGETHER = ['三黄鸡 1只约1kg', '北海道吐司 400g', '高山香蕉 750g', '东海大黄鱼 400g', '西兰花 350g', '肥牛卷 250g']
