import { debounce } from 'es-toolkit'
import { nextTick, onUnmounted, ref, watch } from 'vue'
import { queueToast } from '@/constants/common'

export interface SearchSettings {
  modelValue: string
  noExistKeyword: string
  validate: boolean
}

export interface SearchEmit {
  (event: 'update:modelValue' | 'search', text: string): void
  (event: 'clear' | 'input' | 'blur'): void
}

const SEARCH_DELAY = 300
/** How long to wait for the text that an input method has composed, in ms: it may come only after the composition. */
const LAST_INPUT_DELAY = 150

const withoutBlanks = (text: string) => text.replace(/\s/g, '')

/** Keeps the text of a search field, and tells the page when the customer changes it or searches. */
export function useSearch(settings: SearchSettings, emit: SearchEmit) {
  const keyword = ref(settings.modelValue.trim())
  /** The text in the field. `keyword` is the text to search for. */
  const fieldText = ref(settings.modelValue)
  let isComposing = false
  let lastInput: ReturnType<typeof setTimeout> | undefined
  let told = ''

  watch(() => settings.modelValue, (value) => {
    fieldText.value = value
    keyword.value = told = value.trim()
  })

  function tell(text: string) {
    told = text
    emit('update:modelValue', text)
    emit('input')
  }

  async function input(text: string) {
    fieldText.value = text
    if (isComposing)
      return text !== told && tell(text)

    keyword.value = withoutBlanks(text)
    // The last text of a composition may come twice, but the page is told it only once.
    if (lastInput === undefined || keyword.value !== told)
      tell(keyword.value)
    stopWaiting()
    // The field is updated only when `fieldText` changes: it first gets the typed text, then the text without blanks.
    await nextTick()
    if (!isComposing && fieldText.value === text)
      fieldText.value = keyword.value
  }

  function stopWaiting() {
    clearTimeout(lastInput)
    lastInput = undefined
  }

  function startComposing() {
    stopWaiting()
    isComposing = true
  }

  function endComposing() {
    if (!isComposing)
      return
    isComposing = false
    lastInput = setTimeout(() => input(fieldText.value), LAST_INPUT_DELAY)
  }

  function clear() {
    keyword.value = fieldText.value = told = ''
    emit('update:modelValue', '')
    emit('clear')
  }

  const search = debounce(() => {
    if (keyword.value || !settings.validate)
      emit('search', keyword.value)
    else
      queueToast(settings.noExistKeyword)
  }, SEARCH_DELAY)

  onUnmounted(() => {
    search.cancel()
    stopWaiting()
  })

  return { keyword, fieldText, input, startComposing, endComposing, clear, search }
}
