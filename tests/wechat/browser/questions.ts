interface Question {
  title?: string
  content?: string
  /** Shown with the question, for example of a card that is shared. */
  picture?: string
  answers: string[]
}

/** Asks the phone's owner something above the mini program; gives the place of the tapped answer. */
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
