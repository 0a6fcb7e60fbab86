/*
 * Tests the binding of cards over HTTP against services that it starts itself. The session is
 * opened directly on `chain`, so no login call is needed, and the same `chain` gives access to the
 * text codes and the member's cards.
 */
import { afterAll, expect, it } from 'vitest'
import { SmsType } from '../../src/constants/login'
import { startServices } from '../server'

const services = await startServices()
afterAll(services.stop)
const { chain } = services
const member = chain.members.byMobile('13800000001')!
const { token } = chain.sessions.open({ member })

async function post(path: string, body: object = {}) {
  const response = await fetch(`${services.url}/services/${path}`, { method: 'POST', body: JSON.stringify(body), headers: { authorization: `Bearer ${token}` } })
  return response.json()
}

// The steps depend on their order: a wrong password fails, the right one binds, and the same one
// then fails because the card is no longer loose.
it('binds a card once, by what its holder knows', async () => {
  const byPassword = (pwd: string) => post('user-centre/api/card/bindAnonymity/', { card_no: '6601000000001016', pwd })
  expect([(await byPassword('000000')).errno, (await byPassword('135790')).errno, (await byPassword('135790')).errno]).toEqual(['1', '0', '1'])

  const mobile = '13800000003'
  async function byCode(identity: string) {
    await post('user-centre/api/card/verifybind/', { mobile, type: 4 })
    return post('user-centre/api/card/bind', { identity, mobile, verify: chain.sms.codeFor(mobile, SmsType.BIND_CARD) })
  }
  expect((await byCode('unknown')).data).toBeNull()
  expect((await byCode('HL2026')).data).toBeTruthy()
  // The new cards stand at the end in the order of binding, 50 by password and 80 by code. This
  // also shows that binding doesn't double the balance.
  expect(member.cards.slice(-2).map(({ balance }) => balance)).toEqual([50, 80])
})
