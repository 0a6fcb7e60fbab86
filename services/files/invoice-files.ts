/*
 * Answers a request path with an invoice drawn as a picture or written as a PDF. The path yields a
 * file key and a document name; the key finds the application, whose data becomes rows of label
 * and text. The picture and the PDF of an invoice share these rows, so a field added there shows
 * up in both, while the list of orders builds rows of its own. A path or key that fits nothing
 * gives undefined.
 */
import type { InvoiceApplication, Invoices } from '../data/invoices'
import { Buffer } from 'node:buffer'
import { isoDay } from '../data/days'
import { invoicedAmount } from '../data/invoices'
import { toYuan } from '../data/money'
import { escapeMarkup } from '../markup'
import { svg, words } from './draw'

const TITLE = '电子发票（演示）'

/** An invoice as a picture or PDF, by an address that only its owner knows. */
export function invoiceFile(path: string, { applications }: Invoices) {
  // A path that doesn't match leaves both names undefined. The check on file then skips the
  // search, which would otherwise match an application whose own file is undefined.
  const [, file, name] = /^xcx\/invoices\/([\w-]+)\/(invoice\.png|orders\.png|invoice\.pdf)$/.exec(path) ?? []
  const application = file && applications.find(one => one.file === file)
  if (!application)
    return
  if (name === 'invoice.pdf')
    return pdf(TITLE, rowsOf(application))
  return name === 'orders.png' ? sheet('销售货物清单', orderRows(application)) : sheet(TITLE, rowsOf(application))
}

type Row = [label: string, text: string]

function rowsOf(application: InvoiceApplication): Row[] {
  // The seller comes from the first order, so an application needs at least one; an empty list
  // throws here. The id is padded to 16 digits: "42" becomes 2026 and then 0000000000000042. Since
  // counts seconds, hence the factor 1000 for Date.
  const { id, since, form, orders: [{ seller }] } = application
  const rows: Row[] = [
    ['发票号码', `2026${id.padStart(16, '0')}`],
    ['开票日期', isoDay(new Date(since * 1000))],
    ['购买方', form.invoice_title],
    ['纳税人识别号', form.tax_no],
    ['销售方', seller.name],
    ['项目名称', '商品明细'],
    ['价税合计', `¥${toYuan(invoicedAmount(application))}`],
    ['备注', form.remark],
  ]
  // Rows without text go before the layout, which places rows by index, so a missing remark or tax
  // number leaves no gap.
  return rows.filter(([, text]) => text)
}

function orderRows({ orders }: InvoiceApplication) {
  return orders.map(({ order_id, amount }): Row => [`订单 ${order_id}`, `¥${toYuan(amount)}`])
}

/**
 * Labels and texts are escaped here but the title is not, so it has to be a fixed text without
 * markup.
 */
function sheet(title: string, rows: Row[]) {
  const lines = rows.map(([label, text], at) => {
    const y = 230 + at * 76
    return `${words(escapeMarkup(label), 80, y, 28, '#A0522D', 'start')}${words(escapeMarkup(text), 340, y, 28, '#1B1B1B', 'start')}<path d="M60 ${y + 38}H1040" stroke="#E5CDBF"/>`
  })
  // Grows with the rows, so the last line stays 68 above the frame's lower edge: with 7 rows the
  // height is 832, the last line lies at 724 and the frame ends at 792.
  const height = 300 + rows.length * 76
  return svg(1100, height, `<rect width="1100" height="${height}" fill="#fff"/><rect x="40" y="40" width="1020" height="${height - 80}" fill="none" stroke="#A0522D" stroke-width="3"/>
    ${words(title, 550, 110, 46, '#A0522D')}<path d="M330 150H770M330 158H770" stroke="#A0522D" stroke-width="2"/>${lines.join('')}`)
}

/** A text as big-endian UTF-16 in hex, which is how the PDF's font expects it. */
const hex = (text: string) => Buffer.from(text, 'utf16le').swap16().toString('hex')

/** A PDF of one page. Its font is not in the file, because PDF readers bring it along. */
function pdf(title: string, rows: Row[]) {
  const line = (text: string, x: number, y: number, size: number) => `BT /F1 ${size} Tf ${x} ${y} Td <${hex(text)}> Tj ET`
  // PDF coordinates rise from the bottom of the page, so later rows subtract: the third one sits
  // at 720 - 60 = 660.
  const text = [line(title, 60, 770, 22), ...rows.flatMap(([label, value], at) => [line(label, 60, 720 - at * 30, 12), line(value, 180, 720 - at * 30, 12)])].join('\n')
  // An object's number is its position here plus one, and references such as 4 0 R rely on it, so
  // a new object belongs at the end.
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${text.length} >>\nstream\n${text}\nendstream`,
    '<< /Type /Font /Subtype /Type0 /BaseFont /STSong-Light /Encoding /UniGB-UCS2-H /DescendantFonts [6 0 R] >>',
    '<< /Type /Font /Subtype /CIDFontType0 /BaseFont /STSong-Light /CIDSystemInfo << /Registry (Adobe) /Ordering (GB1) /Supplement 2 >> /FontDescriptor 7 0 R >>',
    '<< /Type /FontDescriptor /FontName /STSong-Light /Flags 6 /FontBBox [-25 -254 1000 880] /ItalicAngle 0 /Ascent 880 /Descent -120 /CapHeight 880 /StemV 93 >>',
  ]
  let file = '%PDF-1.4\n'
  // The table of offsets needs bytes, and string length gives them because the whole file is
  // ASCII, with Chinese text written as hex. Each offset is read before its object is appended;
  // the first is 9, the length of the header line.
  const places = objects.map((object, at) => {
    const place = file.length
    file += `${at + 1} 0 obj\n${object}\nendobj\n`
    return `${String(place).padStart(10, '0')} 00000 n \n`
  })
  return `${file}xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`
}
