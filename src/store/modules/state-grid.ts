import { defineStore } from 'pinia'
import { ref } from 'vue'

/** Whether the user came from the partner mini program. */
export const useStateGridStore = defineStore('state-grid', () => {
  const fromStateGrid = ref(false)

  function setFromStateGrid(came: boolean) {
    fromStateGrid.value = came
  }

  return { fromStateGrid, setFromStateGrid }
})
