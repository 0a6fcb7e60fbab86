export interface Member {
  member_id: number
  uid: string
  name: string
  mobile: string
  avatar: string
  score: number
}

export function createMembers(): Member[] {
  return [
    { member_id: 10001, uid: 'u-10001', name: '林小禾', mobile: '13800000001', avatar: '', score: 1280 },
  ]
}
