import { appConfig } from '@/constants/app'
import { isApp } from '@/platform/build'
import { readStored, writeStored } from './storage'

interface TrackingIdRecord {
  tracking_id: string
  expireTime: number
  createTime: number
}

export const TRACKING_ID_KEY = '__tracker_storage__'
const TRACKING_ID_LIFE = 7 * 24 * 60 * 60 * 1000

let trackingId = ''
let device: ReturnType<typeof readDevice> | null = null

/** Returns the id that tells installations apart. After seven days, there is a new one. */
export function getTrackingId() {
  trackingId ||= readTrackingId() || createTrackingId()
  return trackingId
}

function readTrackingId() {
  const { tracking_id, expireTime = 0 } = readStored<Partial<TrackingIdRecord>>(TRACKING_ID_KEY, 'tracking_id读取失败:') ?? {}
  return expireTime > Date.now() ? tracking_id : undefined
}

function createTrackingId() {
  const createTime = Date.now()
  const tracking_id = 'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (place) => {
    const digit = Math.floor(Math.random() * 16)
    return (place === 'y' ? 8 + digit % 4 : digit).toString(16)
  })
  const record: TrackingIdRecord = { tracking_id, expireTime: createTime + TRACKING_ID_LIFE, createTime }
  writeStored(TRACKING_ID_KEY, record, 'tracking_id存储失败:')
  return tracking_id
}

/** The device as events describe it; read again only after a failure. */
export function getDevice() {
  try {
    device ??= readDevice()
  }
  catch (error) {
    console.error('获取设备信息失败:', error)
  }
  return device
}

function readDevice() {
  const { brand = '', model = '', system = '', platform = '' } = uni.getDeviceInfo()
  const { hostVersion, SDKVersion = '', appVersion = '' } = uni.getAppBaseInfo()
  return {
    brand,
    model,
    system: [system, hostVersion].filter(Boolean).join(' '),
    platform,
    SDKVersion,
    version: appVersion,
  }
}

export function getTrackAppId() {
  const { platform } = getDevice() ?? { platform: 'unknown' }
  return isApp ? platform : `${appConfig.appid}_new`
}
