const KEY = 'channelId'

/** The channel, such as a poster, that brought the customer. Offers and orders name it, until one is paid. */
export const getChannel = () => String(uni.getStorageSync(KEY) || '')

/** Links and codes that name no channel leave the last one. */
export function keepChannel(id?: string) {
  if (id)
    uni.setStorageSync(KEY, id)
}

export const dropChannel = () => uni.removeStorageSync(KEY)
