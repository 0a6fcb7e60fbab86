/** Returns the text from an input field's event. The page host puts it in `detail`, which the browser's type lacks. */
export const getFieldText = (event: Event) => (event as CustomEvent<{ value: string }>).detail.value
