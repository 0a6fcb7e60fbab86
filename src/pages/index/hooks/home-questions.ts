/** The requests of the home page. Each path is the first part of the request's query key. */
export const HomeQuestion = {
  HOME: '/apiv2/index/getdata',
  NEWCOMER: '/api/newuser/info',
  ORDERS: '/api/order/indexorder',
  TASTE_FRESH: '/api/tastefresh/detail',
  RECOMMENDATIONS: '/api/store/getindexcategory',
} as const
