import { ref } from 'vue'
import { createSeenNow } from '@/hooks/page/seen-now'

export interface PopupRules {
  position: 'center' | 'bottom'
  isConfirmClosePop: boolean
  isMaskClick: boolean
  /** A tap beside a sheet leaves it open: there is something in it to lose. */
  isMaskLocked?: boolean
  disabled: boolean
}

export interface PopupEmit {
  (event: 'close' | 'confirm' | 'cancel'): void
  (event: 'change', state: { show: boolean }): void
}

/** What a screen that holds a popup does with it. */
export interface PopupHandle {
  open: () => void
  /** Tells the screen unless asked not to. */
  close: (emits?: boolean) => void
  silentClose: () => void
}

const openPopups = createSeenNow()

/** Whether the customer sees a popup: what the phone draws above the pages has to make way. */
export const isAnyPopupOpen = openPopups.hasAny

/** For what covers the page in a way of its own: an open popup as long as it exists. */
export const countAsPopup = () => openPopups.follow(() => true)

/** When a popup closes, and what it tells the screen in which order. */
export function usePopup(rules: PopupRules, emit: PopupEmit) {
  const isShown = ref(false)
  /** A popup that nobody opened is not drawn: most pages hold several, and few are ever seen. */
  const wasOpened = ref(false)
  openPopups.follow(() => isShown.value)

  function show(value: boolean) {
    if (isShown.value === value)
      return
    isShown.value = value
    wasOpened.value = true
    emit('change', { show: value })
  }

  const open = () => show(true)
  const silentClose = () => show(false)

  function close(emits = true) {
    silentClose()
    if (emits)
      emit('close')
  }

  // A second tap may come before the popup has gone from the screen.
  function confirm() {
    if (rules.disabled || !isShown.value)
      return
    emit('confirm')
    if (rules.isConfirmClosePop)
      close()
  }

  function cancel() {
    if (!isShown.value)
      return
    close()
    emit('cancel')
  }

  function tapMask() {
    if (!rules.isMaskLocked && (rules.position === 'bottom' || rules.isMaskClick))
      close()
  }

  return { isShown, wasOpened, open, close, silentClose, confirm, cancel, tapMask }
}
