import { expect, it } from 'vitest'
import { createHost } from '../../../../../tests/host'

async function load() {
  createHost()
  return import('./game')
}

it('hands the game its player and the invitation, whatever they hold', async () => {
  const { getGameUrl, readInvitation } = await load()
  const user = { avatar: 'https://a.cn/1.png?w=1&h=2#50%', city: '厦门市' }
  const invitation = readInvitation({ help_uid: 'undefined', gift: 'a&b=100%', inviteCode: 'X 1', task_type: '' })
  const { searchParams } = new URL(getGameUrl('https://game.cn/', user, invitation))
  expect(JSON.parse(searchParams.get('userInfo')!)).toEqual(user)
  expect([...searchParams.keys()]).toEqual(['userInfo', 'platform', 'gift', 'invite_code'])
  expect([searchParams.get('gift'), searchParams.get('invite_code')]).toEqual(['a&b=100%', 'X 1'])
})

it.each([
  [[{ type: 'goTo' }, { type: 'goback' }], 'goback'],
  [[{ type: 'share' }, { type: 'clearShareParams' }], 'share'],
  [[{ action: { type: 'share' } }, { action: { type: 'clearShareParams' } }], 'share'],
  [[{ type: 'goTo' }, { type: 'clearShareParams' }], 'clearShareParams'],
  [[{}, null], undefined],
  [[], undefined],
])('takes from %j the message %s', async (list, type) => {
  const { pickMessage } = await load()
  expect(pickMessage(list)?.type).toBe(type)
})

it.each([
  [{ boost_invite_id: 7, help_uid: 'u1', timestamp: 5 }, '&boost_invite_id=7'],
  [{ help_uid: 'u1', timestamp: 5, taskType: 'a' }, '&help_uid=u1&timestamp=5&task_type=a'],
  [{ inviteCode: 'A&B' }, '&invite_code=A%26B'],
  [{ task_type: 't' }, '&task_type=t'],
])('invites with %j', async (fields, query) => {
  const { getInvitationLink } = await load()
  expect(getInvitationLink('https://s.cn/', { type: 'share', ...fields })).toBe(`https://s.cn/#/pages/share?type=game${query}`)
  expect(getInvitationLink('https://s.cn/', { type: 'share' })).toBeUndefined()
})

it.each([
  ['/game', 'https://g.cn/?a=1#/play?invite_code=A%26B&task_type=undefined', '/game?invite_code=A%26B'],
  ['/game?invite_code=1', 'https://g.cn/?invite_code=2&task_type=t', '/game?invite_code=1&task_type=t'],
  ['/game', undefined, '/game'],
])('adds to %s what %s holds', async (path, url, shared) => {
  const { addInvitation } = await load()
  expect(addInvitation(path, url)).toBe(shared)
})
