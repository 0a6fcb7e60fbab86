export interface ToastRequest {
  title: string
  icon?: UniNamespace.ShowToastOptions['icon']
  /** In milliseconds. */
  duration?: number
  /** The screen ignores touches while the toast shows. */
  mask?: boolean
  /** After the toast has ended. */
  success?: (result: unknown) => void
  /** When the host refused to show it. */
  fail?: (result: unknown) => void
  complete?: (result: unknown) => void
}

/** Shows toasts one after the other; a text that already waits is not taken twice. */
export class ToastQueue {
  queue: ToastRequest[] = []
  isProcessing = false
  /** Title of the toast that the host was asked to show, until it has answered. */
  currentTitle: string | null = null
  private latest?: { toast: ToastRequest, endsAt: number }

  push(request: ToastRequest) {
    const { title, icon = 'none' } = request
    if (!title && icon === 'none')
      throw new Error('Toast title is required when icon is none')
    if (title === this.currentTitle || this.queue.some(waiting => waiting.title === title))
      return
    this.queue.push(request)
    this.processQueue()
  }

  processQueue() {
    if (this.isProcessing)
      return
    const request = this.queue.shift()
    if (!request)
      return

    const { title, icon = 'none', duration = 1500, mask = false } = request
    const success = (result: unknown) => {
      this.currentTitle = null
      // The toast disappears by itself. Hiding it would also hide whatever has replaced it by then.
      setTimeout(() => this.finish(request, request.success, result), duration)
    }
    const fail = (result: unknown) => {
      this.currentTitle = null
      this.finish(request, request.fail, result)
    }

    this.isProcessing = true
    this.currentTitle = title || null
    this.latest = { toast: { title, icon, mask }, endsAt: Date.now() + duration }
    try {
      uni.showToast({ title, icon, duration, mask, success, fail })
    }
    catch (error) {
      fail(error)
    }
  }

  /** Brings back a toast that the host has taken away, for the rest of its time. */
  showAgain() {
    if (!this.isProcessing || !this.latest)
      return
    const duration = this.latest.endsAt - Date.now()
    if (duration > 0)
      uni.showToast({ ...this.latest.toast, duration })
  }

  clearQueue() {
    this.queue = []
  }

  getQueueLength() {
    return this.queue.length
  }

  private finish(request: ToastRequest, report: ToastRequest['success'], result: unknown) {
    this.isProcessing = false
    report?.(result)
    request.complete?.(result)
    this.processQueue()
  }
}
