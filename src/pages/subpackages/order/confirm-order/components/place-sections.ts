import type { OrderGroups } from '../stores/settlement-groups'

interface Section {
  kind: 'address' | 'pickup' | 'instant' | 'nationwide' | 'express' | 'self'
  /** One panel with the card that tells where the goods go. */
  isMerge: boolean
  /** Another group follows in the panel. */
  border?: boolean
  showStore?: boolean
}

/**
 * The groups of an order from top to bottom, each below the card that tells where its goods go; groups that go to the
 * same place share one. `comesFromStore`: the store brings pre-sale goods too.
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
