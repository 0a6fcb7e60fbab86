/*
 * Lists the chain's rankings and shows a single one, both built by the same record function. What
 * a ranking contains depends on the viewer, since goods that aren't sold to that viewer are left
 * out.
 */
import type { CallContext, Calls } from '../core'
import type { Ranking } from '../data/rankings'
import type { Viewer, ViewFields } from './viewer'
import { fileUrl, Refusal } from '../core'
import { goodsRecord } from './goods-record'
import { isSold, viewerOf } from './viewer'

export const rankingCalls: Calls = {
  'api/goodsrank/queryRanks': getRankings,
  'api/goodsrank/detail': getRanking,
}

/**
 * A ranking whose goods all drop out for this viewer is left out here, while getRanking still
 * answers with its title and an empty list.
 */
function getRankings(fields: ViewFields, context: CallContext) {
  const viewer = viewerOf(context, fields)
  const ranks = context.chain.rankings.all
    .map(ranking => ({ goods_tag_id: ranking.id, rankDetail: rankingRecord(ranking, viewer) }))
    .filter(({ rankDetail }) => rankDetail.list.length)
  return { mainConfig: [{ pic_url: '', bg_color: '#EDF2F0' }], ranks }
}

function getRanking({ goods_tag_id, ...fields }: ViewFields & { goods_tag_id: string }, context: CallContext) {
  const ranking = context.chain.rankings.byId(goods_tag_id)
  if (!ranking)
    throw new Refusal('榜单已下线')
  return rankingRecord(ranking, viewerOf(context, fields))
}

/**
 * Filtering keeps the order of the ranking's goods, so those behind an unsold one move up a place.
 */
function rankingRecord({ id, title, desc, colour, goods }: Ranking, viewer: Viewer) {
  return {
    config: { page_title: title, page_img: fileUrl(viewer.headers, `xcx/ranking/${id}.png`), bg_color: colour, desc },
    list: goods.filter(one => isSold(one, viewer)).map(one => goodsRecord(one, viewer)),
  }
}
