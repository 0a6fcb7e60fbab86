/*
 * Lists the kinds of notices with a switch for each template, and turns single templates on or
 * off. Only muted templates are stored, so one that the member never touched counts as on.
 */
import type { CallContext, Calls } from '../core'
import { Refusal } from '../core'
import { NOTICE_KINDS } from '../data/notices'

/** Which notices a member gets. */
export const noticeCalls: Calls = {
  'api/message/subscription': getSubscriptions,
  'api/message/subscriptionupdate': updateSubscription,
  'api/miniprogram/getnewtemplateid': ({ type }: { type: string }) => [`template-${type}`],
}

function getSubscriptions(_: object, { requireMember }: CallContext) {
  const { mutedNotices } = requireMember()
  return NOTICE_KINDS.map(({ message_type, name, templates, mustConfirm }) => {
    // Shared by the kind and each of its templates, so both carry the same warning; the text is
    // empty where no confirmation is needed.
    const kind = { message_type, is_risk_controlled: mustConfirm ? '1' : '0', dialog_content: mustConfirm ? `关闭后将无法及时收到${name}，确定关闭吗？` : '' }
    return {
      ...kind,
      template_id: `kind-${message_type}`,
      template_name: name,
      list: templates.map(([template_id, button_text]) =>
        ({ ...kind, template_id, button_text, is_enabled: mutedNotices.has(template_id) ? '0' : '1' })),
    }
  })
}

function updateSubscription({ template_id, is_enabled }: { template_id: string, is_enabled: '0' | '1' }, { requireMember }: CallContext) {
  const { mutedNotices } = requireMember()
  // Keeps unknown ids out of the member's muted set.
  if (!NOTICE_KINDS.some(({ templates }) => templates.some(([id]) => id === template_id)))
    throw new Refusal('消息类型不存在')
  // Only the string "1" turns a template on; anything else, even the number 1, mutes it.
  if (is_enabled === '1')
    mutedNotices.delete(template_id)
  else
    mutedNotices.add(template_id)
}
