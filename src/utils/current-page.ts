/** The page that the customer sees; none while no page is open. */
export const getTopPage = () => getCurrentPages().at(-1)

export const getCurrentRoute = () => getTopPage()?.route

export const isConfirmOrderPage = (page?: { route?: string }) => page?.route === 'pages/subpackages/order/confirm-order/index'
