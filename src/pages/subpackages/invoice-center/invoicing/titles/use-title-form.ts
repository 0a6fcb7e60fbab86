import type { InvoiceTitle } from '@/api/invoice'
import type { InvoiceTitleType } from '@/constants/invoice'
import { mapValues } from 'es-toolkit'
import { computed, ref, watch } from 'vue'
import { addInvoiceTitle, deleteInvoiceTitle, updateInvoiceTitle } from '@/api/invoice'
import { queueToast } from '@/constants/common'
import { useUserStore } from '@/store/modules/user'
import { stillWanted } from '@/utils/late-answers'
import { whileLoading } from '@/utils/loading'
import { oneAtATime } from '@/utils/one-at-a-time'
import { findTitleFault, formOf, newForm } from './title-form'
import { useCompanySearch } from './use-company-search'

interface TitleFormSettings {
  titleType: () => InvoiceTitleType
  /** The customer has no title of this kind yet. */
  isFirstTitle: () => boolean
  /** Called when the saved titles have changed. `isDone`: the form still shows the changed title, and can close. */
  onChange: (isDone: boolean) => void
}

/** Adds an invoice title, or changes or deletes a saved one. */
export function useTitleForm({ titleType, isFirstTitle, onChange }: TitleFormSettings) {
  const user = useUserStore()
  const form = ref(newForm(isFirstTitle()))
  const company = useCompanySearch(form)
  const runAlone = oneAtATime()
  /** Set after a save or a deletion, because the form still takes taps while it slides away. */
  let isDone = false
  const uid = () => String(user.userInfo?.uid ?? '')

  function begin(title?: InvoiceTitle) {
    company.drop()
    isDone = false
    form.value = title ? formOf(title) : newForm(isFirstTitle())
  }

  // The saved titles may arrive while the customer already fills in a new one.
  watch(isFirstTitle, (isFirst) => {
    if (form.value.id === undefined)
      form.value.isDefault = isFirst
  })

  async function send() {
    const { id, isDefault, ...texts } = form.value
    const body = { ...mapValues(texts, text => text.trim()), uid: uid(), title_type: titleType(), is_default: isDefault ? 1 : 0 } as const
    if (id === undefined)
      await addInvoiceTitle(body)
    else
      await updateInvoiceTitle({ ...body, id })
    queueToast(id === undefined ? '添加成功' : '编辑成功')
  }

  function finish(isOpen: boolean) {
    isDone = isOpen
    onChange(isOpen)
  }

  const save = () => runAlone('title', async () => {
    if (isDone)
      return
    const isOpen = stillWanted(() => form.value)
    await company.whenFilledIn()
    if (!isOpen())
      return
    const fault = findTitleFault(form.value, titleType())
    if (fault)
      return queueToast(fault)
    try {
      await send()
      finish(isOpen())
    }
    catch (error) {
      console.error('保存发票抬头失败:', error)
    }
  })

  const remove = () => runAlone('title', async () => {
    if (isDone)
      return
    const isOpen = stillWanted(() => form.value)
    try {
      await whileLoading(() => deleteInvoiceTitle(uid(), form.value.id), '删除中...', { mask: true })
      queueToast('删除成功')
      finish(isOpen())
    }
    catch (error) {
      console.error('删除发票抬头失败:', error)
      queueToast('删除失败，请重试')
    }
  })

  return { form, company, begin, save, remove, isBusy: computed(() => runAlone.isBusy('title')) }
}
