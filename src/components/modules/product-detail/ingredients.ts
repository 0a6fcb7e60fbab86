/** What a goods is made of. */
export interface Ingredients {
  isFood?: boolean
  ingredient?: string
  /** Rows of a name, an amount and its share of the daily need. The first row is the heading. */
  nutrients?: string[][] | null
}

/** Whether there is any row below the heading. */
export const hasNutrients = ({ nutrients }: Pick<Ingredients, 'nutrients'>) => (nutrients?.length ?? 0) > 1

/** The title of the slide about the ingredients, and its label beside the counter. Nothing if there is no slide. */
export function nameIngredients(goods: Ingredients) {
  if (!goods.ingredient)
    return hasNutrients(goods) ? { title: '营养成分', label: '营养' } : undefined
  if (!goods.isFood)
    return { title: '材料成分', label: '材料' }
  return hasNutrients(goods) ? { title: '配料/营养成分', label: '营养/配料' } : { title: '配料', label: '配料' }
}
