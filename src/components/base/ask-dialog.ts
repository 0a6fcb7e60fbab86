/** A question of few words. A button without words is not there. */
export interface Question {
  title?: string
  content: string
  cancelTxt?: string
  confirmTxt?: string
  onConfirm?: () => void
}

export interface AskDialogHandle {
  ask: (question: Question) => void
}
