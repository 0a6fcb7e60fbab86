import type { MaybeRefOrGetter } from 'vue'
import { toValue } from 'vue'
import { getCookbookAllCategory, getCookbooksByCategoryId } from '@/api/cookbook'
import { useAnswer } from '@/hooks/page/use-answer'
import { useStoreAnswer } from '@/hooks/place/use-store-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'

/** The categories of the store's company, in two levels. */
export function useRecipeCategories() {
  const { companyId } = useStoreInfo()
  return useStoreAnswer({
    queryKey: () => ['/api/cookbook/allcategory', companyId.value],
    ask: options => getCookbookAllCategory({ company_id: Number(companyId.value) }, options),
    sameForAll: true,
  })
}

/** Loads the recipes of a second-level category. Until they are there, those of the last category stay. */
export function useRecipesOfCategory(categoryId: MaybeRefOrGetter<number | undefined>) {
  return useAnswer({
    queryKey: () => ['/api/cookbook/getbycategoryid', toValue(categoryId)],
    ask: options => getCookbooksByCategoryId({ category_id: toValue(categoryId) ?? 0 }, options),
    subject: () => toValue(categoryId),
    keepsAnswer: true,
    sameForAll: true,
  })
}
