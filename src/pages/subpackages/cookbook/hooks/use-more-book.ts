import type { RecipeCategory } from '@/api/cookbook'
import { computed, ref } from 'vue'
import { isSameId } from '@/utils/numeric'
import { useRecipeCategories, useRecipesOfCategory } from './use-recipe-categories'

type Id = RecipeCategory['id']

const find = (categories: RecipeCategory[], id?: Id) => categories.find(one => isSameId(one.id, id)) ?? categories[0]

/** Loads the recipes of the chosen category. Until the customer chooses, that is the first one. */
export function useMoreBook() {
  const { answer, state, retry } = useRecipeCategories()
  const chosen = ref<{ group?: Id, category?: Id }>({})

  const groups = computed(() => answer.value ?? [])
  const group = computed((): RecipeCategory | undefined => find(groups.value, chosen.value.group))
  const categories = computed(() => group.value?.children ?? [])
  const category = computed((): RecipeCategory | undefined => find(categories.value, chosen.value.category))
  const recipes = useRecipesOfCategory(() => category.value && Number(category.value.id))

  return {
    groups,
    group,
    categories,
    category,
    state,
    retry,
    chooseGroup: (id: Id) => chosen.value = { group: id },
    chooseCategory: (id: Id) => chosen.value = { group: group.value?.id, category: id },
    recipes: recipes.answer,
    recipesState: recipes.state,
    /** `recipes` are still those of the last category. */
    isChanging: recipes.isFormer,
    retryRecipes: recipes.reload,
  }
}
