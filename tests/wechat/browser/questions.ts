interface Question {
  title?: string
  content?: string
  /** A picture in the dialog, for example that of a card that is shared. */
  picture?: string
  answers: string[]
}

/** Shows a dialog above the mini program. Returns the index of the tapped answer. */
export function ask({ title, content, picture, answers }: Question): Promise<number> {
  const dialog = document.createElement('dialog')
  if (title)
    dialog.append(Object.assign(document.createElement('b'), { textContent: title }))
  if (content)
    dialog.append(Object.assign(document.createElement('p'), { textContent: content }))
  if (picture)
    dialog.append(Object.assign(document.createElement('img'), { src: picture }))
  document.body.append(dialog)
  dialog.showModal()
  return new Promise((resolve) => {
    dialog.append(...answers.map((answer, place) => Object.assign(document.createElement('button'), {
      textContent: answer,
      onclick() {
        dialog.remove()
        resolve(place)
      },
    })))
  })
}

export const isAllowed = async (title: string) => await ask({ title, answers: ['允许', '拒绝'] }) === 0
