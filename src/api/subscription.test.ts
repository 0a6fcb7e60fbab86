import { parse, safeParse } from 'valibot'
import { expect, it } from 'vitest'
import { subscriptionFlagSchema, subscriptionGroupSchema, subscriptionUpdateSchema } from './subscription'

it('reads a flag in each form that the service has for it, and no other', () => {
  expect(['1', 1, true].map(flag => parse(subscriptionFlagSchema, flag))).toEqual([true, true, true])
  expect(['0', 0, false].map(flag => parse(subscriptionFlagSchema, flag))).toEqual([false, false, false])
  expect(['yes', '', 2, null].map(flag => safeParse(subscriptionFlagSchema, flag).success)).toEqual([false, false, false, false])
})

it('reads a group whose fields are numbers, odd or missing', () => {
  const group = { message_type: 3, template_id: null, template_name: '订单消息', is_risk_controlled: 'yes', list: [{ template_id: 12, is_enabled: '1' }] }
  expect(parse(subscriptionGroupSchema, group)).toEqual({
    message_type: '3',
    template_id: '',
    template_name: '订单消息',
    dialog_content: '',
    is_risk_controlled: false,
    list: [{ template_id: '12', message_type: '', is_enabled: true, button_text: '', is_risk_controlled: false, dialog_content: '' }],
  })
  expect(safeParse(subscriptionGroupSchema, { ...group, list: undefined }).success).toBe(false)
})

it('sends no update for a template without an id, as a missing one reads', () => {
  const { message_type, list: [item] } = parse(subscriptionGroupSchema, { message_type: 3, list: [{}] })
  const update = { message_type, template_id: item.template_id, is_enabled: true }
  expect(safeParse(subscriptionUpdateSchema, update).success).toBe(false)
  expect(parse(subscriptionUpdateSchema, { ...update, template_id: '12' })).toEqual({ message_type: '3', template_id: '12', is_enabled: '1' })
})
