/** The self-checkout machines and the login tickets that they show as a code. */
export function createMachines() {
  return {
    storeIds: { 'SC-1001-01': '1001', 'SC-4001-02': '4001' } as Record<string, string>,
    /** Who let the machine behind a ticket log in; nobody yet. */
    tickets: new Map<string, number | undefined>([['ticket-1001', undefined], ['ticket-4001', undefined]]),
  }
}
