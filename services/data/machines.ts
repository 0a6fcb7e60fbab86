/** The self-checkout machines and the login tickets that they show as a code. */
export function createMachines() {
  return {
    storeIds: { 'SC-1001-01': '1001', 'SC-4001-02': '4001' } as Record<string, string>,
    /** The id of the member who has let the machine log in, by ticket; undefined as long as nobody has. */
    tickets: new Map<string, number | undefined>([['ticket-1001', undefined], ['ticket-4001', undefined]]),
  }
}
