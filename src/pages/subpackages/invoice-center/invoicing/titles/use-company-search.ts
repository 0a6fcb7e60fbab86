import type { Ref } from 'vue'
import type { TitleForm } from './title-form'
import type { InvoiceTitleSearchHit } from '@/api/invoice'
import { debounce } from 'es-toolkit'
import { onUnmounted, shallowRef } from 'vue'
import { searchInvoiceTitle } from '@/api/invoice'
import { newestWanted } from '@/utils/late-answers'

const TYPING_PAUSE = 300
const SHORTEST_SEARCH = 3

/** Suggests companies that match the title's name. When one is tapped, fills in its official name and tax number. */
export function useCompanySearch(form: Ref<TitleForm>) {
  const hits = shallowRef<InvoiceTitleSearchHit[]>([])
  const askForHits = newestWanted()
  /** The company's data is no longer wanted if the customer has changed the form since, or opened another title. */
  const askForCompany = newestWanted(() => form.value, () => form.value.title_name, () => form.value.tax_no)
  let lookUp = Promise.resolve()

  const search = debounce(async (text: string) => {
    const isWanted = askForHits()
    try {
      const found = await searchInvoiceTitle({ search: text, code: '' })
      if (isWanted())
        hits.value = found
    }
    catch (error) {
      console.error('搜索抬头失败:', error)
      if (isWanted())
        hits.value = []
    }
  }, TYPING_PAUSE)
  onUnmounted(search.cancel)

  function drop() {
    search.cancel()
    askForHits()
    hits.value = []
  }

  function suggest() {
    const text = form.value.title_name.trim()
    if (text.length < SHORTEST_SEARCH)
      drop()
    else
      search(text)
  }

  async function fillIn({ name = '', code }: InvoiceTitleSearchHit) {
    drop()
    form.value.title_name = name
    if (!code)
      return
    form.value.tax_no = ''
    const isWanted = askForCompany()
    try {
      const [company] = await searchInvoiceTitle({ search: '', code })
      if (company && isWanted())
        Object.assign(form.value, { title_name: company.kpName || name, tax_no: company.kpCode ?? '' })
    }
    catch (error) {
      console.error('获取抬头详情失败:', error)
    }
  }

  return {
    hits,
    suggest,
    drop,
    take: (hit: InvoiceTitleSearchHit) => lookUp = fillIn(hit),
    /** Resolves when the data of the last tapped company is filled in, or could not be loaded. */
    whenFilledIn: () => lookUp,
  }
}
