/** The text of a field's event. The host puts it into the detail, of which the browser's type knows nothing. */
export const getFieldText = (event: Event) => (event as CustomEvent<{ value: string }>).detail.value
