import { defineStore } from 'pinia'
import { ref } from 'vue'

/** What the customer chose on this phone; a logout leaves it. */
export const usePersonalizedRecommendationStore = defineStore('personalized-recommendation', () => {
  const personalizedRecommendation = ref(true)

  function setPersonalizedRecommendation(value: boolean) {
    personalizedRecommendation.value = value
  }

  return { personalizedRecommendation, setPersonalizedRecommendation }
}, { persist: true })
