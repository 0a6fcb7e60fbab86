import type { LabelPart, MapLabel, MapMarker } from './map'
import { escape } from 'es-toolkit'
import { isApp } from '@/platform/build'

const BOX = { bgColor: '#ffffff', fontSize: 12, borderRadius: 6, textAlign: 'center' }

/** Turns a marker into what the page host's map element expects. */
export function toHostMarker({ callout, label, ...marker }: MapMarker) {
  return {
    ...marker,
    // Without a title, some page hosts show one of their internal names instead.
    title: '',
    ...callout && {
      callout: {
        ...BOX,
        content: callout.content,
        color: '#000000',
        borderWidth: 0,
        borderColor: '#ffffff',
        padding: 6,
        display: callout.isAlwaysShown ? 'ALWAYS' : 'BYCLICK',
      },
    },
    ...label && { label: toHostLabel(label) },
  }
}

function toHostLabel({ lines, anchorX, anchorY }: MapLabel) {
  // The phone app's map reads the text as HTML, the mini program's as plain text.
  const content = isApp
    ? lines.map(parts => `<div style="line-height:1.5;white-space:nowrap">${parts.map(toHtml).join('')}</div>`).join('')
    : lines.map(parts => parts.map(({ text }) => text).join('')).join('\n')
  return { ...BOX, content, color: '#333333', borderWidth: 1, borderColor: '#dddddd', padding: 8, anchorX, anchorY }
}

function toHtml({ text, color = '#333333', fontSize = BOX.fontSize, isBold }: LabelPart) {
  return `<span style="color:${color};font-size:${fontSize}px;font-weight:${isBold ? 700 : 400}">${escape(text)}</span>`
}
