import { ref } from 'vue'

/** Of all rows that can be swiped aside one is open at a time. */
const openRow = ref('')

export function useOpenRow() {
  return { openRow, closeSwipes: () => void (openRow.value = '') }
}
