/*
 * Answers the help centre's calls from the help data, with ids turned into numbers first. Picture
 * paths in an article's text become URLs on the way out.
 */
import type { CallContext, Calls } from '../core'
import { fileUrl, Refusal } from '../core'
import { helpCentre } from '../data/help'

export const helpCalls: Calls = {
  'api/helpcenter/index': () => helpCentre.first(),
  'api/helpcenter/category': ({ id }: { id: string }) => helpCentre.topicsOf(Number(id)),
  'api/helpcenter/list': ({ id }: { id: string }) => helpCentre.articlesOf(Number(id)),
  'api/helpcenter/content': getArticle,
}

function getArticle({ id }: { id: string }, { headers }: CallContext) {
  const article = helpCentre.article(Number(id))
  if (!article)
    throw new Refusal('这篇帮助已下架')
  // Only `src` values in double quotes are rewritten; the rest stays untouched.
  return { content: article.text.replace(/src="([^"]+)"/g, (_, path: string) => `src="${fileUrl(headers, path)}"`) }
}
