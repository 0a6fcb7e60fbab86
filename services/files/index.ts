/*
 * Answers requests for the chain's files and for the browser preview. A request tries the sources
 * in a fixed order: uploads, the display font, invoices, drawn pictures and at last the public
 * folder, and the first that has the path answers. Drawn pictures are found by the pattern of the
 * path, or else in one table merged from the other modules. What can change, such as uploads and
 * rankings, comes in with the chain on each call; the module itself keeps only constants. A path
 * that no source knows ends in sendFile with a 404.
 */
import type { ServerResponse } from 'node:http'
import type { RawService } from '../core'
import type { Chain } from '../data/chain'
import { createReadStream, existsSync, statSync } from 'node:fs'
import { extname, join, normalize, sep } from 'node:path'
import { fileURLToPath } from 'node:url'
import { renderSVG } from 'uqr'
import { foldPath } from '../core'
import { ACCOUNT_PICTURES } from './account-pictures'
import { ASSIST_PICTURES } from './assist-pictures'
import { BENEFIT_PICTURES } from './benefit-pictures'
import { CARD_PICTURES } from './card-pictures'
import { COOKBOOK_PICTURES } from './cookbook-pictures'
import { COUPON_PICTURES } from './coupon-pictures'
import { food, hasFood, svg } from './draw'
import { GAME_PICTURES } from './game-pictures'
import { GIFT_CARD_PICTURES } from './gift-card-pictures'
import { GOODS_PAGE_PICTURES } from './goods-page-pictures'
import { goodsPicture } from './goods-picture'
import { goodsStoryPicture } from './goods-story-pictures'
import { HOME_PICTURES } from './home-pictures'
import { invoiceFile } from './invoice-files'
import { JOINING_PICTURES } from './joining-pictures'
import { levelPicture } from './level-pictures'
import { MEMBER_PICTURES } from './member-pictures'
import { MEMBER_TAB_PICTURES } from './member-tab-pictures'
import { ORDER_PICTURES } from './order-pictures'
import { PARTNER_PICTURES } from './partner-pictures'
import { PAYMENT_PICTURES } from './payment-pictures'
import { POINTS_PICTURES } from './points-pictures'
import { QUALITY_SHOW_PICTURES } from './quality-show-pictures'
import { rankingBanner, rankingHeader } from './ranking-pictures'
import { REVIEW_PICTURES, reviewPicture } from './review-pictures'
import { SCENE_PICTURES } from './scene-pictures'
import { SERVICE_PICTURES } from './service-pictures'
import { SHARED_PICTURES } from './shared-pictures'
import { SHARING_PICTURES } from './sharing-pictures'
import { TASTE_TEST_PICTURES } from './taste-test-pictures'
import { TOPIC_PICTURES, topicAdvert, topicPicture } from './topic-pictures'

/**
 * Folders given to sendFile must not end with a separator, because it adds one itself for its
 * check.
 */
const PUBLIC_FOLDER = fileURLToPath(new URL('./public', import.meta.url))

/** The chain's display font is not in this project. A font without letters is sent, so that the phone uses its own. */
const DISPLAY_FONT = 'qorapp/fonts/AlimamaShuHeiTi-Bold.ttf'
const LETTERLESS_FONT = fileURLToPath(new URL('../../src/static/iconfont', import.meta.url))

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.gif': 'image/gif',
  '.jpeg': 'image/jpeg',
  '.mp4': 'video/mp4',
  '.pdf': 'application/pdf',
  '.webp': 'image/webp',
  '.ttf': 'font/ttf',
  '.woff2': 'font/woff2',
  '.woff': 'font/woff',
}

/**
 * The ending is looked up with its dot, as extname returns it. An unknown ending is sent as plain
 * bytes.
 */
const typeOf = (path: string) => TYPES[extname(path)] ?? 'application/octet-stream'

/** The chain's pictures and other files. A picture style at the end of an address, such as "-banner", has no effect. */
export const files: RawService = (_request, response, address, _body, chain) => {
  // Cuts the style off, so "a/b.png-banner" becomes "a/b.png". A hyphen before the dot stays, as
  // in the name of the display font.
  const path = foldPath(address).replace(/(\.\w+)-\w+$/, '$1')
  // Uploads come first, so an uploaded file wins over a drawn picture with the same path.
  const uploaded = chain.uploads.files.get(path)
  if (uploaded)
    return response.writeHead(200, { 'content-type': typeOf(path) }).end(uploaded)
  if (path === DISPLAY_FONT)
    return sendFile(response, LETTERLESS_FONT, 'iconfont.ttf')
  // An invoice is sent as PDF or SVG by the ending asked for, so invoiceFile must return content
  // of that kind.
  const invoice = invoiceFile(path, chain.invoices)
  if (invoice)
    return response.writeHead(200, { 'content-type': path.endsWith('.pdf') ? TYPES['.pdf'] : TYPES['.svg'] }).end(invoice)
  // Undefined means that there is no drawing, and only then is the disk tried. A drawn picture
  // therefore hides a public file of the same name.
  const picture = draw(path, chain)
  if (!picture)
    return sendFile(response, PUBLIC_FOLDER, path)
  // Always sent as SVG, whatever the name ends with, because browsers only look at the type.
  response.writeHead(200, { 'content-type': TYPES['.svg'], 'cache-control': 'max-age=3600' }).end(picture)
}

/**
 * Where two lists share a path, the later one wins, so the order matters if paths ever overlap.
 */
const PICTURES = {
  ...SHARED_PICTURES,
  ...HOME_PICTURES,
  ...REVIEW_PICTURES,
  ...GOODS_PAGE_PICTURES,
  ...ORDER_PICTURES,
  ...PAYMENT_PICTURES,
  ...CARD_PICTURES,
  ...MEMBER_PICTURES,
  ...MEMBER_TAB_PICTURES,
  ...JOINING_PICTURES,
  ...BENEFIT_PICTURES,
  ...SHARING_PICTURES,
  ...ASSIST_PICTURES,
  ...COUPON_PICTURES,
  ...COOKBOOK_PICTURES,
  ...QUALITY_SHOW_PICTURES,
  ...POINTS_PICTURES,
  ...TASTE_TEST_PICTURES,
  ...SCENE_PICTURES,
  ...SERVICE_PICTURES,
  ...PARTNER_PICTURES,
  ...ACCOUNT_PICTURES,
  ...TOPIC_PICTURES,
  ...GIFT_CARD_PICTURES,
  ...GAME_PICTURES,
}

/**
 * The patterns are tried from top to bottom. A failed match gives null, which the empty list turns
 * into undefined parts, so the test after it is simply skipped. Some branches return whatever
 * their drawing function gives, even undefined, and then the later ones and the table are not
 * tried.
 */
function draw(path: string, { rankings, topics }: Chain) {
  const [, goods] = /^xcx\/goods\/(\S+)\.png$/.exec(path) ?? []
  if (goods)
    return goodsPicture(goods)
  const [, story] = /^xcx\/goods-page\/(\S+)\.png$/.exec(path) ?? []
  if (story)
    return goodsStoryPicture(story)
  // Unlike the goods above, a category without an icon goes on to the later tests, so the table
  // can still hold a picture for it.
  const [, category] = /^xcx\/category\/(\S+)\.png$/.exec(path) ?? []
  if (category && hasFood(category))
    return svg(120, 120, food(category, 60, 60, 84))
  const [, reviewKind, subject] = /^qorapp\/reviews\/(photo|avatar|badge|rank)\/(\S+)\.png$/.exec(path) ?? []
  if (reviewKind)
    return reviewPicture(reviewKind, subject)
  // The code is drawn as a QR code with an empty border of two modules, and may hold only letters,
  // digits and underscores.
  const [, code] = /^xcx\/codes\/(\w+)\.png$/.exec(path) ?? []
  if (code)
    return svg(282, 282, renderSVG(code, { border: 2 }))
  const [, level, levelPart] = /^qorapp\/levels\/(\d)\/(\S+)\.png$/.exec(path) ?? []
  if (level)
    return levelPicture(level, levelPart)
  // The slash after the group makes "ranking-banner/3" match the second choice, although the first
  // is a beginning of it.
  const [, kind, id] = /^xcx\/(ranking|ranking-banner)\/(\d+)\.png$/.exec(path) ?? []
  // byId is also asked when the pattern did not match, with id undefined. It must find nothing
  // then, or the paths below would never be reached. The same holds for the topics.
  const ranking = rankings.byId(id)
  if (ranking)
    return kind === 'ranking' ? rankingHeader(ranking.title, ranking.desc, ranking.icon) : rankingBanner(ranking)
  // The id must be digits, so "adverts" is not taken for a topic and is left for the next pattern.
  const [, topicId, topicPart] = /^xcx\/topic\/(\d+)\/([\w-]+)\.png$/.exec(path) ?? []
  const topic = topics.byId(topicId)
  if (topic)
    return topicPicture(topic, topicPart)
  const [, advertId] = /^xcx\/topic\/adverts\/(\d+)\.png$/.exec(path) ?? []
  const advert = advertId && topics.posterById(advertId)
  if (advert)
    return topicAdvert(advert)
  // The picture is drawn only now, by calling its function. Object.hasOwn stops a path such as
  // "toString" from finding an inherited function.
  return Object.hasOwn(PICTURES, path) ? PICTURES[path]() : undefined
}

/** The built browser preview. */
export function preview(response: ServerResponse, path: string, folder?: string) {
  // Without a folder there is no preview to show, so the answer is 404.
  if (!folder)
    return response.writeHead(404).end()
  // Only the bare "/" leads to index.html; other folders get a 404 from sendFile.
  sendFile(response, folder, path === '/' ? 'index.html' : path)
}

function sendFile(response: ServerResponse, folder: string, path: string) {
  // Decoding comes before normalize, so that dots written as percent codes are resolved too and
  // the check below sees the final path.
  const file = normalize(join(folder, decodeURIComponent(path)))
  // The separator matters: with the folder /a/public, the path /a/public-old/x would pass a test
  // without it. existsSync has to come before statSync, which throws for a missing file, and
  // isFile refuses folders, which cannot be streamed.
  if (!file.startsWith(folder + sep) || !existsSync(file) || !statSync(file).isFile())
    return response.writeHead(404).end()
  response.writeHead(200, { 'content-type': typeOf(file) })
  // pipe sends the file in pieces and ends the response when the file ends, so no call to end is
  // needed.
  createReadStream(file).pipe(response)
}
