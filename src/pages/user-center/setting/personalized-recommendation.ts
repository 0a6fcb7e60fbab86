import { defineStore } from 'pinia'
import { ref } from 'vue'

/** Whether personal recommendations are wanted on this phone. The choice stays after a logout. */
export const usePersonalizedRecommendationStore = defineStore('personalized-recommendation', () => {
  const personalizedRecommendation = ref(true)

  function setPersonalizedRecommendation(value: boolean) {
    personalizedRecommendation.value = value
  }

  return { personalizedRecommendation, setPersonalizedRecommendation }
}, { persist: true })
