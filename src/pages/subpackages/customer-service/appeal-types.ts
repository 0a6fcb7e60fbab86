/** What a customer can ask for in a complaint. */
export const APPEAL_TYPES = [
  { val: '1', label: '退款' },
  { val: '2', label: '换货' },
  { val: '3', label: '联系我' },
  { val: '4', label: '无需联系，改进即可' },
] as const

export type AppealType = typeof APPEAL_TYPES[number]['val']
