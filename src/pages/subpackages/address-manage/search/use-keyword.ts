import { debounce } from 'es-toolkit'
import { onUnmounted, ref } from 'vue'
import { useAddressSearchStore } from './search-history'

const TYPING_PAUSE = 1000

/** `typed`: the text in the search field. `keyword`: what to search for, which follows after a pause in typing. */
export function useKeyword() {
  const history = useAddressSearchStore()
  const typed = ref('')
  const keyword = ref('')

  const commit = debounce(() => keyword.value = typed.value.trim(), TYPING_PAUSE)
  onUnmounted(commit.cancel)

  function type(text: string) {
    typed.value = text
    // The results stay while the field is empty.
    if (text.trim())
      commit()
    else
      commit.cancel()
  }

  function take(text: string) {
    commit.cancel()
    typed.value = text
    keyword.value = text
  }

  function search() {
    commit.flush()
    remember()
  }

  function remember() {
    if (keyword.value)
      history.appendHistory(keyword.value)
  }

  return { typed, keyword, type, take, search, remember }
}
