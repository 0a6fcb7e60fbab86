/** A question of few words. A button without words is not there. */
export interface Question {
  title?: string
  content: string
  cancelTxt?: string
  confirmTxt?: string
  /** A tap beside it closes it. */
  isMaskClick?: boolean
  onConfirm?: () => void
}

export interface AskDialogHandle {
  ask: (question: Question) => void
}
