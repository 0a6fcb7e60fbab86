import { inTime } from '@/utils/in-time'
import { isNetworkAvailable } from '@/utils/network'
import { readStored, writeStored } from './storage'

/** One event: a flat record, in the service's field names. */
export type TrackEvent = Record<string, unknown>

interface QueuedEvent extends TrackEvent {
  retry_count: number
  timestamp: number
}

const FAILED_QUEUE_KEY = '__tracker_failed_queue__'
const QUEUE_LIMIT = 500
const UPLOAD_COUNT = 20
const UPLOAD_INTERVAL = 2000
const BATCH_LIMIT = 50
const MAX_RETRIES = 3
const EXIT_TIMEOUT = 1500

/**
 * Collects events and sends them to the tracking service in batches. Each upload takes its batch out of the queues, so
 * that no event is lost or sent twice if the queues change meanwhile. While `mayReport` returns false, events wait as
 * they do without a network.
 */
export function createEventQueue(post: (events: TrackEvent[]) => Promise<unknown>, mayReport: () => boolean) {
  const pending: QueuedEvent[] = []
  /** Events that could not be sent yet. The next batch begins with them. */
  let failed: QueuedEvent[] = []
  /** The batch whose answer is awaited. */
  let underWay: QueuedEvent[] = []
  let isUploading = false
  let isRestored = false
  let isStopped = true
  let timer: ReturnType<typeof setInterval> | undefined

  const hasEvents = () => pending.length + failed.length > 0
  const canSend = async () => await isNetworkAvailable() && mayReport()

  function add(event: TrackEvent) {
    pending.push({ ...event, retry_count: 0, timestamp: Date.now() })
    if (pending.length > QUEUE_LIMIT)
      pending.shift()
    if (pending.length >= UPLOAD_COUNT)
      upload()
  }

  function takeBatch() {
    const batch = failed.splice(0, BATCH_LIMIT)
    return batch.concat(pending.splice(0, BATCH_LIMIT - batch.length))
  }

  /** Stores the events that the next run of the app has to send if this one ends now. */
  function save() {
    if (isRestored)
      writeStored(FAILED_QUEUE_KEY, [...underWay, ...failed], '保存失败队列失败:')
  }

  function keep(events: QueuedEvent[]) {
    failed = [...events, ...failed]
    save()
  }

  async function upload() {
    if (isUploading || !hasEvents())
      return
    isUploading = true
    if (await canSend())
      await send(takeBatch())
    else if (pending.length && failed.length < BATCH_LIMIT)
      keep(takeBatch())

    isUploading = false
    startTimer()
  }

  async function send(batch: QueuedEvent[]) {
    if (!batch.length)
      return
    underWay = batch
    try {
      await post(batch)
      underWay = []
      save()
    }
    catch (error) {
      console.error('埋点上报错误:', error)
      underWay = []
      keep(batch
        .filter(event => event.retry_count < MAX_RETRIES)
        .map(event => ({ ...event, retry_count: event.retry_count + 1 })))
    }
  }

  async function flush() {
    stopTimer()
    await upload()
    startTimer()
  }

  /** Sends one batch before the app sleeps. It is never repeated: it may have arrived though no answer came in time. */
  async function flushOnExit() {
    stopTimer()
    const end = Date.now() + EXIT_TIMEOUT
    const beforeEnd = <Answer>(answer: Promise<Answer>) => inTime(answer, end - Date.now(), '退出埋点上报超时')

    const isOpen = await beforeEnd(canSend()).catch(() => false)
    const batch = takeBatch()
    if (!isOpen)
      return keep(batch)
    try {
      if (batch.length)
        await beforeEnd(post(batch))
    }
    catch (error) {
      console.error('埋点上报错误:', error)
    }
    save()
  }

  function startTimer() {
    stopTimer()
    if (isStopped)
      return
    timer = setInterval(upload, UPLOAD_INTERVAL)
  }

  function stopTimer() {
    clearInterval(timer)
  }

  function onNetworkChange({ isConnected }: { isConnected: boolean }) {
    if (!isConnected)
      return
    startTimer()
    upload()
  }

  function start() {
    failed = [...readFailed(), ...failed]
    isRestored = true
    isStopped = false
    startTimer()
    uni.onNetworkStatusChange(onNetworkChange)
  }

  function destroy() {
    stopTimer()
    isStopped = true
    uni.offNetworkStatusChange(onNetworkChange)
  }

  return { add, flush, flushOnExit, start, destroy }
}

function readFailed() {
  const stored = readStored<QueuedEvent[]>(FAILED_QUEUE_KEY, '恢复失败队列失败:')
  return Array.isArray(stored) ? stored : []
}
