import { BUILT_IN_ORIGIN } from './built-in-origin'

/** The queries of the pages that need one, for tests that open every page of the app. */
const QUERIES: Record<string, string> = {
  'pages/activities/assist-activity/detail/index': '?boost_invite_id=5009',
  'pages/activities/assist-activity/assist/index': '?boost_invite_id=5001&invite_uid=u-10003',
  'pages/common/webview': `?url=${encodeURIComponent(`${BUILT_IN_ORIGIN}/services/site`)}`,
  'pages/common/notice': `?image=${encodeURIComponent(`${BUILT_IN_ORIGIN}/services/files/xcx/imgs/points-rules.png`)}`,
  'pages/common/agreement': `?content=${encodeURIComponent('<p>门店与线上通用</p>')}`,
  'pages/products/detail/index': '?id=101011',
  'pages/products/detail/pdf-viewer': '?files=[]',
  'pages/rank/detail/index': '?rank_id=9002',
  'pages/subpackages/cookbook/detail/index': '?id=R01&name=番茄炒蛋',
  'pages/subpackages/cookbook/category/detail': '?category_id=11&name=快手小炒',
  'pages/subpackages/coupon-center/claim-coupon/index': '?shareToken=GIFT1',
  'pages/subpackages/coupon-center/invalid-coupons/index': '?type=hours',
  'pages/subpackages/credit-shop/detail/index': '?id=3101',
  'pages/subpackages/coupon-pack/detail': '?id=7001',
  'pages/subpackages/credit-shop/rules/index': `?rulesUrl=${encodeURIComponent(`${BUILT_IN_ORIGIN}/services/files/xcx/imgs/points-rules.png`)}`,
  'pages/subpackages/electronic-card/index': '?topic_id=901',
  'pages/subpackages/electronic-card/detail': '?id=8801',
  'pages/subpackages/evaluation/strategy': `?imgUrl=${encodeURIComponent(`${BUILT_IN_ORIGIN}/services/files/xcx/rules/taste-test.png`)}`,
  'pages/subpackages/authorize/index': '?appid=partner-1&name=partner',
  'pages/subpackages/invoice-center/apply-success/index': '?success_num=2&orderType=1',
  'pages/subpackages/invoice-center/invoice-detail/index': '?id=660009',
  'pages/subpackages/invoice-center/invoicing/index': '?invoice_apply_id=660009',
  'pages/subpackages/invoice-center/related-orders/index': '?invoice_apply_id=660009',
  'pages/subpackages/login/input-code/index': '?mobile=13800000001&type=1',
  'pages/subpackages/taste-test/detail/index': '?tasteId=862021',
  'pages/subpackages/taste-test/rule/index': `?imgUrl=${encodeURIComponent(`${BUILT_IN_ORIGIN}/services/files/xcx/rules/taste-test.png`)}`,
  'pages/subpackages/special-topic/index': '?topic_id=301',
  'pages/subpackages/scence/index': '?id=501',
  'pages/subpackages/taste-fresh/index': '?bill_id=6001',
  'pages/self-authorize/index': '?scene=DECODE_MACHINE',
  'pages/subpackages/order/rider-position': `?data=${encodeURIComponent('{"order_id":"20260109"}')}`,
  'pages/subpackages/order/logistics': '?orderId=20260104',
  'pages/subpackages/order/store-onsumption/index': '?orderId=20260102&orderType=6',
  'pages/subpackages/electronic-receipt/index': '?orderId=20260102&orderType=6',
  'pages/subpackages/electronic-card/received-card': '?original_uid=u-10003&card_id=880007',
  'pages/subpackages/electronic-card/received-card-success': `?card_name=${encodeURIComponent('生日快乐礼卡')}`,
  'pages/subpackages/electronic-card/send-card': `?card_id=880001&card_name=${encodeURIComponent('生日快乐礼卡')}`,
  'pages/subpackages/electronic-card/send-card-success': `?card_name=${encodeURIComponent('生日快乐礼卡')}&blessings=${encodeURIComponent('天天开心')}`,
  'pages/subpackages/help/list': `?id=101&isExistCategory=1&name=${encodeURIComponent('会员与卡券')}`,
  'pages/subpackages/help/detail': `?id=900&name=${encodeURIComponent('怎样知道我的地址能不能送？')}`,
  'pages/subpackages/message-center/message-list/index': `?message_type=1&name=${encodeURIComponent('订单消息')}`,
  'pages/subpackages/message-center/message-detail/index': '?type=kind-1&message_id=5001',
  'pages/subpackages/member-benefits/redpacket/index': '?id=104&groupId=11',
  'pages/subpackages/member-benefits/redpacket/receive': '?token=packet-9001',
  'pages/subpackages/member-benefits/invite-verify/index': '?token=invite-1',
}

/** Queries for the other pages of whole folders, such as the id of a store, or of an order that has a refund. */
const FOLDER_QUERIES: [folder: RegExp, query: string][] = [
  [/^pages\/subpackages\/change-store\//, '?storeId=1001'],
  [/^pages\/subpackages\/velora-card\//, '?id=70001'],
  [/^pages\/subpackages\/balance\//, '?id=70101'],
  [/^pages\/subpackages\/promotion\/exchange\//, '?bill_id=3006'],
  [/^pages\/subpackages\/promotion\//, '?bill_id=3012&item_id=3002'],
  [/^pages\/subpackages\/electronic-card\/(?:card-order|pay)-/, '?order_id=20260901'],
  [/^pages\/subpackages\/(?:order|after-sales-service)\//, '?orderId=20260201&orderType=1'],
]

export function withQuery(page: string) {
  return `${page}${QUERIES[page] ?? FOLDER_QUERIES.find(([folder]) => folder.test(page))?.[1] ?? ''}`
}
