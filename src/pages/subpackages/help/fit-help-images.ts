/** Each picture takes the page's full width, whatever size it was given. */
export function fitHelpImages(html: string) {
  return html
    .replace(/<img[^>]*>/gi, image => image.replace(/\s(?:style|width|height)\s*=\s*"[^"]*"/gi, ''))
    .replace(/<img/gi, '<img style="width:100%;height:auto;"')
}
