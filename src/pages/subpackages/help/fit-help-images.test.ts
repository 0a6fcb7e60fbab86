import { expect, it } from 'vitest'
import { sanitizeRichText } from '@/utils/rich-text'
import { fitHelpImages } from './fit-help-images'

it('gives each picture the page\'s width, also after what runs was taken out', () => {
  const html = '<p style="color:red">1</p><IMG width="900" src="https://a/1.png" style="width:900px" height="4" onload="steal()">'
  expect(sanitizeRichText(fitHelpImages(html))).toBe('<p style="color:red">1</p><img style="width:100%;height:auto;" src="https://a/1.png">')
})
