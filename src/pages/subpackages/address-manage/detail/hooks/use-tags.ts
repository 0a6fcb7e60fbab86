import type { AddressForm } from './use-address-form'
import type { AddressSavePayload } from '@/api/address'
import { computed } from 'vue'
import { updateAddress } from '@/api/address'
import { reloadAddresses } from '../../saved-addresses'
import { USUAL_TAGS } from './use-address-form'

/** Lets the customer choose one of the usual tags, or a tag of their own. */
export function useTags(form: AddressForm, getSaved: () => AddressSavePayload | undefined) {
  const tags = computed(() => form.customTag ? [...USUAL_TAGS, form.customTag] : USUAL_TAGS)

  const toggle = (tag: string) => form.tag = form.tag === tag ? '' : tag

  /** Adds the customer's own tag, or changes its text. */
  function write(text: string) {
    if (!form.customTag || form.tag === form.customTag)
      form.tag = text
    form.customTag = USUAL_TAGS.includes(text) ? '' : text
  }

  function remove() {
    const wasChosen = form.tag === form.customTag
    form.customTag = ''
    if (!wasChosen)
      return
    form.tag = ''
    removeSaved()
  }

  /** Removes the customer's own tag from the saved address at once, even if the form is never saved. */
  async function removeSaved() {
    const saved = getSaved()
    if (!saved?.tag || USUAL_TAGS.includes(saved.tag))
      return
    try {
      await updateAddress({ ...saved, tag: null })
      reloadAddresses()
    }
    catch (error) {
      console.error(error)
    }
  }

  return { tags, toggle, write, remove }
}
