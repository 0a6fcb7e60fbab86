import type { CallOptions } from '@/utils/request/request'
import * as v from 'valibot'
import { isSet } from '@/utils/numeric'
import { userCenterClient } from '@/utils/request/request'

/** Reads a yes or no, which the service may write as text ("1"), as a number or as a boolean. */
export const subscriptionFlagSchema = v.pipe(
  v.union([v.picklist(['1', '0', 1, 0]), v.boolean()]),
  v.transform(flag => isSet(flag)),
)

const flag = v.fallback(subscriptionFlagSchema, false)

/** Any value as text; a missing one is empty. */
const text = v.pipe(v.optional(v.unknown(), ''), v.transform(value => String(value ?? '')))

/** One message template that the customer can turn on and off. */
export const subscriptionItemSchema = v.object({
  template_id: text,
  message_type: text,
  is_enabled: flag,
  button_text: text,
  is_risk_controlled: flag,
  dialog_content: text,
})

/** The templates of one kind of message. */
export const subscriptionGroupSchema = v.object({
  list: v.array(subscriptionItemSchema),
  message_type: text,
  template_id: text,
  template_name: text,
  dialog_content: text,
  is_risk_controlled: flag,
})

/** The body of an update. */
export const subscriptionUpdateSchema = v.object({
  message_type: v.pipe(v.string(), v.minLength(1)),
  is_enabled: v.pipe(v.boolean(), v.transform(enabled => enabled ? '1' : '0')),
  template_id: v.pipe(v.string(), v.minLength(1)),
})

export type SubscriptionItem = v.InferOutput<typeof subscriptionItemSchema>
export type SubscriptionGroup = v.InferOutput<typeof subscriptionGroupSchema>

export async function getSubscriptions(options?: CallOptions) {
  return v.parse(v.array(subscriptionGroupSchema), await userCenterClient.post('api/message/subscription', undefined, options))
}

export async function updateSubscription(update: v.InferInput<typeof subscriptionUpdateSchema>) {
  await userCenterClient.write('api/message/subscriptionupdate', v.parse(subscriptionUpdateSchema, update))
}
