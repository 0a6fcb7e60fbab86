/** What a scanned code or a channel's link stands for. */
export type Scene = Partial<Record<
  'topic_id' | 'bill_id' | 'deviceNo' | 'ticket' | 'channel_id' | 'channel_redpacket_id' | 'new_user_gift_id' | 'store_id' | 'company_id' | 'code' | 'category_id' | 'sub_category_id',
  string
>>

export const SCENES: Record<string, Scene> = {
  DECODE_MACHINE: { deviceNo: 'SC-1001-01', ticket: 'ticket-1001' },
  DECODE_STORE: { store_id: '1002', channel_id: 'poster' },
  DECODE_REDPACKET: { channel_id: 'spring', channel_redpacket_id: 'spring-2026' },
  DECODE_CATEGORY: { category_id: '11', sub_category_id: '113' },
  DECODE_NEWCOMER: { channel_id: 'leaflet', new_user_gift_id: 'leaflet-2026' },
  DECODE_TOPIC: { topic_id: '305', channel_id: 'poster' },
  DECODE_TASTE: { bill_id: '6001' },
  DECODE_GOODS: { code: 'SP101011', store_id: '1001' },
}

/** The ids of the red packets that channels hand out. Each member gets each of them once. */
export const CHANNEL_RED_PACKETS = new Set(['spring-2026'])
