import { describe, expect, it } from 'vitest'
import {
  addBlockWrapStyles,
  cleanInlineStyle,
  decodeHtml,
  isHtml,
  normalizeRichText,
  RICH_TEXT_IMAGE_STYLE,
  RICH_TEXT_WRAP_STYLE,
  sanitizeRichText,
  spaceParagraphs,
  styleRichTextImages,
  toPlainText,
  unescapeHtml,
} from './rich-text'

const CLEANED_WRAP_STYLE = 'max-width:100%;box-sizing:border-box;white-space:normal;'

it.each([
  ['&amp;lt;b&amp;gt;', '<b>'],
  ['&quot;&#39;&apos;', '"\'\''],
  ['&#128512;&#x1F600;&#X1f600;', '😀😀😀'],
  ['&#x110000;', '\uFFFD'],
  ['&LT; &nbsp;', '&LT; &nbsp;'],
])('unescapes %s', (text, expected) => {
  expect(unescapeHtml(text)).toBe(expected)
})

it('undoes escaping at most twice', () => {
  expect(decodeHtml('&amp;amp;lt;')).toBe('<')
  expect(decodeHtml('&amp;amp;amp;amp;')).toBe('&amp;amp;')
})

it.each([
  ['&lt;p&gt;text', true],
  ['&amp;lt;p&amp;gt;', true],
  ['3 < 5 > 2', false],
  ['a > b <p', false],
  ['', false],
  [null, false],
])('tells whether %s is markup', (text, expected) => {
  expect(isHtml(text)).toBe(expected)
})

it.each([
  ['width:300px;color:red', ';color:red'],
  ['color:red; width : 300px ;max-width:300px', 'color:red;max-width:300px'],
  ['width:50%;WHITE-SPACE : NOWRAP;word-break:keep-all;', 'width:50%;white-space:normal;'],
])('cleans the style %s', (style, expected) => {
  expect(cleanInlineStyle(style)).toBe(expected)
})

describe('a service\'s markup', () => {
  it('is fitted to the phone: text wraps, pictures scale', () => {
    const html = '<p style="white-space:nowrap;width:300px">1 &amp;lt; 2</p><img width="900" src="a.png">'
    expect(normalizeRichText(html)).toBe(
      `<div style="${RICH_TEXT_WRAP_STYLE}">`
      + `<p style="white-space:normal;${CLEANED_WRAP_STYLE}">1 < 2</p>`
      + `<img style="${RICH_TEXT_IMAGE_STYLE}" src="a.png"></div>`,
    )
  })

  it('keeps its other attributes and never carries two styles', () => {
    expect(addBlockWrapStyles('<DIV id="a"  style=\'color:red\' title="b">x</DIV>'))
      .toBe(`<DIV id="a" title="b" style='color:red;${CLEANED_WRAP_STYLE}'>x</DIV>`)
    expect(styleRichTextImages('<img src="a.png" style="width:9px" alt="">'))
      .toBe(`<img src="a.png" alt="" style="width:9px;${RICH_TEXT_IMAGE_STYLE}">`)
  })
})

it('shows escaped line breaks and blanks of plain texts', () => {
  expect(toPlainText('a\\nb&nbsp;&amp;')).toBe('a\nb\u00A0&')
})

it.each([
  ['scripts', 'a<script>steal()</script>b', 'ab'],
  ['unclosed scripts', 'a<SCRIPT src="//x">steal()', 'a'],
  ['scripts hidden in a broken tag', '<scr<script></script>ipt>steal()</script>', 'steal()'],
  ['event attributes', '<img src="https://a/b.png" onerror="steal()">', '<img src="https://a/b.png">'],
  ['unquoted event attributes', '<p/onclick=steal()>a', 'a'],
  ['script links', '<a href="javascript:steal()">a</a>', '<a>a</a>'],
  ['pictures that are scripts', '<img src="java&#115;cript:steal()" alt="">', ''],
  ['refused pictures with a text', '<img alt="a b" src="javascript:steal()">', ''],
  ['scripts in styles', '<p style="background:url(javascript:steal())">a</p>', '<p style>a</p>'],
  ['frames and forms', '<iframe src="//x">a</iframe><form><input>b</form>', 'b'],
])('takes %s out of markup', (_, html, expected) => {
  expect(sanitizeRichText(html)).toBe(expected)
})

it.each([
  ['signs that are no tags', '1 < 2 && 3 > 2', '1 &lt; 2 && 3 &gt; 2'],
  ['runs of blanks', '<p>a   b</p>\n  <p>c</p>', '<p>a\u00A0\u00A0 b</p>\n  <p>c</p>'],
  ['quoted font names', '<p style=\'font-family:"PingFang SC"\'>a</p>', '<p style="font-family:\'PingFang SC\'">a</p>'],
  ['pictures whose text names a "src"', '<img alt="the src file" src="https://a/b.png">', '<img alt="the src file" src="https://a/b.png">'],
  ['pictures after fitting', styleRichTextImages('<img src="https://a/src/b.png" style="color:red" />'), `<img src="https://a/src/b.png" style="color:red;${RICH_TEXT_IMAGE_STYLE}">`],
])('keeps %s', (_, html, expected) => {
  expect(sanitizeRichText(html)).toBe(expected)
})

it('keeps paragraphs apart where the text does not say how far', () => {
  expect(spaceParagraphs('<h2>a</h2><p style="margin:0">b</p><p style>c</p><pre>d</pre>'))
    .toBe('<h2 style="margin:.5em 0 .25em;">a</h2><p style="margin:0 0 .5em;margin:0">b</p><p style="margin:0 0 .5em;">c</p><pre>d</pre>')
})
