import type { HelpEntry } from '@/api/help'
import { openPage } from '@/utils/navigation'
import { pageUrl } from '@/utils/page-options'

/** Opens the list behind an entry. An entry among articles has a `title` instead of a `name`. */
export function openList({ id, name, title, is_exist_category }: HelpEntry) {
  openPage(pageUrl('/pages/subpackages/help/list', { id: id ?? '', name: name ?? title, isExistCategory: is_exist_category ?? 0 }))
}

export const openArticle = ({ id, title }: HelpEntry) => void openPage(pageUrl('/pages/subpackages/help/detail', { id: id ?? '', name: title }))
