/** What a goods is made of. */
export interface Ingredients {
  isFood?: boolean
  ingredient?: string
  /** Rows of name, amount and share of what one needs in a day; the first is the heading. */
  nutrients?: string[][] | null
}

/** A heading alone tells nothing. */
export const hasNutrients = ({ nutrients }: Pick<Ingredients, 'nutrients'>) => (nutrients?.length ?? 0) > 1

/** What the slide about it is called, in full and on its chip; none: there is no slide. */
export function nameIngredients(goods: Ingredients) {
  if (!goods.ingredient)
    return hasNutrients(goods) ? { title: '营养成分', label: '营养' } : undefined
  if (!goods.isFood)
    return { title: '材料成分', label: '材料' }
  return hasNutrients(goods) ? { title: '配料/营养成分', label: '营养/配料' } : { title: '配料', label: '配料' }
}
