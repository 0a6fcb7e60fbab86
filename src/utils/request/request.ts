import type { ServiceName } from './services'
import { getPlatformName } from '@/platform/build'
import { captureApiFailure, captureWithTags } from '@/utils/report'
import { describeFailure } from '@/utils/report/describe-failure'
import { envelopeOf, isSuccessBody, ResponseCode } from './answer'
import { API_SERVICES, TOKEN_REFRESH_PATH } from './services'
import { showRequestToast, showStatusError, tellNoAnswer } from './toasts'

export { type ApiResponse, ResponseCode } from './answer'

export enum RequestMethod {
  GET = 'GET',
  POST = 'POST',
  PUT = 'PUT',
}

type HostOptions = Omit<UniApp.RequestOptions, 'url' | 'method' | 'data' | 'header' | 'success' | 'fail' | 'complete'>
type HostResponse = UniApp.RequestSuccessCallbackResult

/** What is not named here goes to the host's HTTP client. */
export interface RequestOptions extends HostOptions {
  /** Relative to the service's base address, or complete. */
  url: string
  method?: RequestMethod
  data?: object | string
  header?: Record<string, string>
  showError?: boolean
  /** Tells that no answer came; `showError` decides unless given. Off where the screen shows it, or nobody waits. */
  tellNoAnswer?: boolean
  apiService?: ServiceName
  completeURL?: boolean
  /** Sends the call without waiting for a token that is due to be refreshed. */
  skipToken?: boolean
  skipLogReport?: boolean
  signal?: AbortSignal
}

export type CallOptions = Partial<RequestOptions>

/** What the client asks of the login state, which itself calls the services through the client. */
export interface LoginGuard {
  getToken: () => string | null
  /** The id of the member who is logged in. */
  getMemberId: () => string | undefined
  /** Settles when a refresh that was due is over. */
  checkToken: () => Promise<void>
  forceRefreshToken: () => Promise<void>
  /** A service did not take the token, or asks for one. */
  dropLogin: () => void
}

/** One try of a call. */
interface Attempt<Data> {
  /** As the caller gave them. */
  options: RequestOptions
  /** As they went out. */
  sent: RequestOptions
  /** For whom the call was made first. */
  memberId?: string
  retries: number
  resolve: (outcome: Data | Promise<Data>) => void
  reject: (reason?: unknown) => void
}

const DEFAULT_REQUEST_OPTIONS = { showError: true, apiService: 'default', completeURL: false } as const
const MAX_RETRIES = 3
const MAX_RETRY_DELAY = 30_000

export class RequestClient {
  /** Set by the login state when it loads. */
  loginGuard?: LoginGuard

  get = this.bind(RequestMethod.GET)
  post = this.bind(RequestMethod.POST)
  put = this.bind(RequestMethod.PUT)

  /** The same calls on the service of that name. */
  service(name: ServiceName) {
    if (!(name in API_SERVICES))
      console.warn(`API服务 "${name}" 不存在，将使用默认服务`)
    return {
      get: this.bind(RequestMethod.GET, name),
      post: this.bind(RequestMethod.POST, name),
      put: this.bind(RequestMethod.PUT, name),
    }
  }

  /**
   * Resolves with the answer's `data`. Rejects with the answer's body when the service says no, with the host's
   * response for a failed HTTP status, with the host's error when no answer came, with nothing when aborted.
   */
  async request<Data = unknown>(options: RequestOptions): Promise<Data> {
    if (!options.skipToken)
      await this.loginGuard?.checkToken()
    return this.attempt(options, 0)
  }

  /** The options of one attempt as they go out. */
  async interceptRequest(options: RequestOptions): Promise<RequestOptions> {
    const request = { ...DEFAULT_REQUEST_OPTIONS, ...options }
    const { baseURL } = API_SERVICES[request.apiService] ?? API_SERVICES.default
    const isComplete = request.completeURL || request.url.startsWith('http')
    return {
      ...request,
      url: isComplete ? request.url : baseURL + request.url,
      header: this.buildHeader(request.header),
    }
  }

  reportApiFailure(body: unknown, { statusCode }: HostResponse, { url, data, skipLogReport }: RequestOptions) {
    if (skipLogReport)
      return
    const errno = envelopeOf(body).errno ?? 'invalid_response'
    captureApiFailure({ url, params: data, errno, errmsg: describeFailure(body, url), statusCode })
  }

  isSuccessStatus(status: number) {
    return status >= 200 && status <= 299
  }

  private bind(method: RequestMethod, apiService?: ServiceName) {
    return <Data = unknown>(url: string, data?: RequestOptions['data'], options?: CallOptions) =>
      this.request<Data>({ url, method, data, ...options, ...(apiService && { apiService }) })
  }

  private buildHeader(header: Record<string, string> = {}) {
    const { deviceId, osName } = uni.getDeviceInfo()
    const token = this.loginGuard?.getToken()
    return {
      ...header,
      'source-client': getPlatformName(),
      'app-version': uni.getAppBaseInfo().appVersion,
      'content-type': header['content-type'] || 'application/json',
      'X-App-Version': '0.1',
      'X-DEVICE-ID': deviceId,
      'device-type': osName,
      ...(token && { Authorization: token }),
    }
  }

  private async attempt<Data>(options: RequestOptions, retries: number, memberId = this.loginGuard?.getMemberId()): Promise<Data> {
    const sent = await this.interceptRequest(options)
    return new Promise((resolve, reject) => {
      const { showError, apiService, completeURL, skipToken, skipLogReport, tellNoAnswer, signal, ...hostOptions } = sent
      const attempt = { options, sent, memberId, retries, resolve, reject }
      if (signal?.aborted)
        return attempt.reject()

      /** A handler that breaks still settles the call. */
      const guarded = <Result>(eventType: string, handle: (result: Result) => unknown) => async (result: Result) => {
        signal?.removeEventListener('abort', abort)
        if (signal?.aborted)
          return
        try {
          await handle(result)
        }
        catch (error) {
          captureWithTags(error, { event_type: eventType, api_url: sent.url })
          reject(error)
        }
      }

      const task = uni.request({
        ...hostOptions,
        success: guarded('request_success_callback_error', response => this.handleAnswer(response, attempt)),
        fail: guarded('request_fail_callback_error', error => this.handleNoAnswer(error, attempt)),
      })

      function abort() {
        attempt.reject()
        task.abort()
      }
      signal?.addEventListener('abort', abort)
    })
  }

  private handleAnswer<Data>(response: HostResponse, attempt: Attempt<Data>) {
    const { sent, resolve, reject } = attempt
    const { data: body, statusCode } = response
    const isSuccess = this.isSuccessStatus(statusCode)
    if (isSuccess && isSuccessBody<Data>(body))
      return resolve(body.data)

    const { errmsg } = envelopeOf(body)
    const isTokenStatus = statusCode === ResponseCode.TOKEN_INVALID || statusCode === ResponseCode.TOKEN_REFRESH
    if (sent.showError) {
      if (isSuccess || isTokenStatus)
        showRequestToast(errmsg || '请求失败')
      else
        showStatusError(statusCode, errmsg)
    }

    if (statusCode === ResponseCode.TOKEN_INVALID)
      return this.handleTokenInvalid(response, attempt)
    if (statusCode === ResponseCode.TOKEN_REFRESH)
      return this.handleTokenRefresh(response, attempt)
    this.reportApiFailure(body, response, sent)
    reject(isSuccess ? body : response)
  }

  /** A call of one member must not be done for the next one. */
  private retry<Data>(response: HostResponse, { options, memberId, retries, resolve, reject }: Attempt<Data>) {
    if (memberId && memberId !== this.loginGuard?.getMemberId())
      return reject(response)
    resolve(this.attempt(options, retries + 1, memberId))
  }

  private handleTokenInvalid<Data>(response: HostResponse, attempt: Attempt<Data>) {
    const { sent, retries, reject } = attempt
    captureWithTags(new Error(`Token无效: ${sent.url}`))

    const token = this.loginGuard?.getToken()
    const sentToken = sent.header?.Authorization
    if (token && token !== sentToken && retries < MAX_RETRIES)
      return this.retry(response, attempt)
    // A token that is gone was dropped while this call was under way: the refusal is no news.
    if (token || !sentToken)
      this.loginGuard?.dropLogin()
    reject(response)
  }

  private async handleTokenRefresh<Data>(response: HostResponse, attempt: Attempt<Data>) {
    const { options, sent, retries, reject } = attempt
    // The refresh under way is this very call.
    if (options.url === TOKEN_REFRESH_PATH)
      return reject(response)

    const token = this.loginGuard?.getToken()
    if (token && token === sent.header?.Authorization)
      await this.loginGuard?.forceRefreshToken()
    if (retries === MAX_RETRIES)
      return reject(response)
    await new Promise(done => setTimeout(done, Math.min(1000 * 2 ** retries, MAX_RETRY_DELAY)))
    this.retry(response, attempt)
  }

  private handleNoAnswer<Data>(error: UniApp.GeneralCallbackResult, { sent, reject }: Attempt<Data>) {
    if (sent.tellNoAnswer ?? sent.showError)
      tellNoAnswer(error.errMsg)
    console.error('Request failed', error)
    reject(error)
  }
}

export const requestClient = new RequestClient()

export const userCenterClient = requestClient.service('userCenter')
