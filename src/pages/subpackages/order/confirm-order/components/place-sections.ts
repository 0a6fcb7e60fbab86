import type { OrderGroups } from '../stores/settlement-groups'

interface Section {
  kind: 'address' | 'pickup' | 'instant' | 'nationwide' | 'express' | 'self'
  /** The goods and the card that says where they go are drawn as one panel. */
  isMerge: boolean
  /** Another group follows in the panel. */
  border?: boolean
  showStore?: boolean
}

/**
 * Returns the groups of an order from top to bottom, each below a card that says where its goods go. Groups that go to
 * the same place share one card. `comesFromStore`: the store brings pre-sale goods too.
 */
export function placeSections({ isPickup, hour, self, express, nationwide }: OrderGroups, comesFromStore: boolean): Section[] {
  const isSent = nationwide || express
  const places: [isThere: boolean, Section][] = isPickup
    ? [
        [hour || self, { kind: 'pickup', isMerge: isSent }],
        [hour, { kind: 'instant', isMerge: isSent, border: self }],
        [self, { kind: 'self', isMerge: isSent }],
        [isSent, { kind: 'address', isMerge: hour || self, showStore: false }],
        [nationwide, { kind: 'nationwide', isMerge: hour || self, border: express }],
        [express, { kind: 'express', isMerge: hour || self }],
      ]
    : [
        [hour || isSent, { kind: 'address', isMerge: self, showStore: hour || comesFromStore }],
        [hour, { kind: 'instant', isMerge: self, border: isSent }],
        [nationwide, { kind: 'nationwide', isMerge: self, border: express }],
        [express, { kind: 'express', isMerge: self }],
        [self, { kind: 'pickup', isMerge: hour || isSent }],
        [self, { kind: 'self', isMerge: hour || isSent }],
      ]
  return places.filter(([isThere]) => isThere).map(([, section]) => section)
}
