/** What the home asks the services, by the first part of the query's key. */
export const HomeQuestion = {
  HOME: '/apiv2/index/getdata',
  NEWCOMER: '/api/newuser/info',
  ORDERS: '/api/order/indexorder',
  TASTE_FRESH: '/api/tastefresh/detail',
  RECOMMENDATIONS: '/api/store/getindexcategory',
} as const
