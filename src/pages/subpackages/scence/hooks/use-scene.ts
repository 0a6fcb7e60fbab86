import type { Scene } from '@/api/scenes'
import { computed, ref, watch } from 'vue'
import { getSceneCategories } from '@/api/scenes'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useStoreAnswer } from '@/hooks/place/use-store-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { isSameId } from '@/utils/numeric'

const DEFAULT_GROUND = '#F1F9F4'

const groundOf = (colour?: string) => colour ? `#${colour.replace('#', '')}` : DEFAULT_GROUND

/** The scenes, which are occasions to shop for, and the scene and category that the customer has chosen. */
export function useScene(getFirstId: () => string | undefined) {
  const { storeId, deliveryType } = useStoreInfo()
  const { whenOnTop } = usePageMoves()
  const tappedId = ref<string>()
  const sceneId = computed(() => tappedId.value ?? getFirstId() ?? '')
  const categoryId = ref('')
  const childId = ref('')

  const { answer, isFormer, state, retry } = useStoreAnswer({
    queryKey: () => ['/api/scence/category', { id: sceneId.value, storeId: storeId.value, deliveryType: deliveryType.value }],
    ask: call => getSceneCategories({ id: sceneId.value, store_id: storeId.value, delivery_type: deliveryType.value }, call),
    subject: () => sceneId.value,
    keepsAnswer: true,
  })

  /** The last known scenes stay while one of them can't be loaded, so that the customer can choose another. */
  const scenes = computed<Scene[]>((former = []) => answer.value ? answer.value.depth_one.filter(({ image }) => image) : former)
  const scene = computed<Scene | undefined>(() => answer.value?.depth_one.find(({ id }) => isSameId(id, sceneId.value)))
  const categories = computed(() => answer.value?.category ?? [])

  function chooseCategory(id: string, child?: string) {
    const category = categories.value.find(one => isSameId(one.id, id))
    categoryId.value = id
    childId.value = child ?? String(category?.children?.[0]?.id ?? '')
  }

  function isStillThere() {
    const category = categories.value.find(({ id }) => isSameId(id, categoryId.value))
    return childId.value ? category?.children?.some(({ id }) => isSameId(id, childId.value)) : category
  }

  const chooseScene = ({ id }: Scene) => void (tappedId.value = String(id))

  let begunFor = ''
  watch([answer, isFormer], () => {
    if (!answer.value || isFormer.value)
      return
    if (!scene.value) {
      if (scenes.value.length)
        chooseScene(scenes.value[0])
      return
    }
    // If the same scene loads again, the customer stays in the chosen category, unless it has gone.
    const place = `${storeId.value} ${deliveryType.value} ${sceneId.value}`
    if (begunFor === place && isStillThere())
      return
    begunFor = place
    chooseCategory(String(categories.value[0]?.id ?? ''))
  }, { immediate: true })

  // Both calls change the bar of whichever page is on top, so they wait until this page is on top.
  watch(() => scene.value?.name, title => title && whenOnTop(() => uni.setNavigationBarTitle({ title, fail: () => {} })), { immediate: true })
  const ground = computed(() => groundOf(scene.value?.bg_colour))
  watch(ground, backgroundColor => whenOnTop(() => uni.setNavigationBarColor({ frontColor: '#000000', backgroundColor, fail: () => {} })), { immediate: true })

  return { sceneId, scenes, scene, categories, categoryId, childId, topicCategory: computed(() => childId.value || categoryId.value), ground, state, retry, chooseScene, chooseCategory }
}
