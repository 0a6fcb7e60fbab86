const KEY = 'channelId'

/** The channel that brought the customer, such as a poster. Offers and orders name it until an order is paid. */
export const getChannel = () => String(uni.getStorageSync(KEY) || '')

/** Keeps the channel that a link or a code names. If it names none, the last one stays. */
export function keepChannel(id?: string) {
  if (id)
    uni.setStorageSync(KEY, id)
}

export const dropChannel = () => uni.removeStorageSync(KEY)
