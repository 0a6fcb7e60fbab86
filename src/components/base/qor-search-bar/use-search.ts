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
/** The host may tell the text that a composition ended with only after its end. */
const LAST_INPUT_DELAY = 150

const withoutBlanks = (text: string) => text.replace(/\s/g, '')

/** What a search field holds, and what the screen hears of it. */
export function useSearch(settings: SearchSettings, emit: SearchEmit) {
  const keyword = ref(settings.modelValue.trim())
  /** What stands in the field. */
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
    // What a composition ends with is told once.
    if (lastInput === undefined || keyword.value !== told)
      tell(keyword.value)
    stopWaiting()
    // The field takes a text only when it changes, so it first has to know what was typed.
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
