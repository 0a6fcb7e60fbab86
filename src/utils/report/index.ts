import type { Contexts, Report, ReportClient, ReportUser, Tags } from './client'
import { settings } from '@/constants/settings'
import { getPlatformName } from '@/platform/build'
import { getCurrentRoute } from '@/utils/current-page'
import { hasRefusedPolicy } from '@/utils/privacy-refusal'
import { createReportClient } from './client'
import { readAppContext, readLaunchContexts } from './contexts'
import { describeException, safeStringify, writableFields } from './exception'
import { blankSecrets, isLoginCall } from './secrets'

export type { ReportUser } from './client'
export { safeStringify } from './exception'

export interface ApiFailure {
  /** The request's full URL. */
  url: string
  params?: unknown
  /** "invalid_response" when the answer had none. */
  errno: string | number
  errmsg: string
  statusCode: number
}

let client: ReportClient | undefined
let user: ReportUser | undefined
const tags: Tags = {}
const contexts: Contexts = {}

/** Until this has run, nothing is sent. */
export function initErrorReporting() {
  client = createReportClient({
    dsn: settings.errorReportDsn,
    release: `${getPlatformName()}@${uni.getAppBaseInfo().appVersion}`,
    environment: 'production',
  })
}

export function setReportUser(next?: { id: string | number, uid?: string | number } | null) {
  const uid = String(next?.uid || 'unknown')
  user = next ? { id: String(next.id), uid } : undefined
  tags.uid = uid
}

export async function setLaunchContexts() {
  try {
    const launch = await readLaunchContexts()
    Object.assign(contexts, launch.contexts)
    tags.sdk_version = launch.sdkVersion
  }
  catch (error) {
    console.error('读取设备信息失败', error)
  }
}

/** Reports an error that was not caught. `mechanism` names the hook that received it. */
export function reportError(error: unknown, mechanism: string) {
  const isOfHost = isHostFailure(error)
  capture({
    level: 'error',
    exception: { values: [describeException(isOfHost ? new Error(error.errMsg) : error, { type: mechanism, handled: false })] },
    tags: { error_page: currentPage() },
    contexts: isOfHost ? { rejection: writableFields(error) } : {},
  })
}

/** Reports an error that the app has caught, with tags of its own. */
export function captureWithTags(error: unknown, tags: Tags = {}) {
  capture({ level: 'error', exception: { values: [describeException(error, { type: 'generic', handled: true })] }, tags })
}

export function captureApiFailure({ url, params, errno, errmsg, statusCode }: ApiFailure) {
  capture({
    level: errno === 'invalid_response' || statusCode >= 500 || statusCode === 400 || statusCode === 404 ? 'error' : 'warning',
    message: errmsg || `API failure: ${url}`,
    fingerprint: ['api_failure', url, String(errno)],
    tags: {
      event_type: 'api_failure',
      error_page: currentPage(),
      api_url: url,
      api_errno: String(errno),
      api_status_code: String(statusCode),
    },
    contexts: {
      api_failure: {
        errmsg: errmsg.slice(0, 1000),
        params: isLoginCall(url) ? '' : safeStringify(params, blankSecrets),
      },
    },
  })
}

/** Sends a report with what is known of the customer, phone and app, unless the privacy policy was refused. */
function capture(report: Omit<Report, 'contexts'> & Partial<Report>) {
  try {
    if (!hasRefusedPolicy())
      client?.send({ ...report, user, tags: { ...tags, ...report.tags }, contexts: { ...contexts, app: readAppContext(), ...report.contexts } })
  }
  catch (error) {
    console.error('错误上报失败', error)
  }
}

function currentPage() {
  const route = getCurrentRoute()
  return route ? `/${route}` : 'unknown'
}

/** The host's calls reject with a record instead of an error. */
function isHostFailure(value: unknown): value is { errMsg: string } {
  return typeof value === 'object' && value !== null && !(value instanceof Error) && 'errMsg' in value && typeof value.errMsg === 'string'
}
