/**
 * Shows a screen of the simulated phone above the app. Returns a function that closes it.
 * An element's `data-tap` names the function in `taps` that a tap on it calls. One `--dp` is a design pixel.
 */
export function showScreen(markup: string, taps: Record<string, () => void>): () => void {
  const screen = document.createElement('div')
  screen.style.cssText = '--dp:calc(100vw / 375);position:fixed;inset:0;z-index:1000;font-size:calc(14 * var(--dp));line-height:1.4'
  screen.innerHTML = markup
  screen.addEventListener('click', ({ target }) => {
    const tapped = target instanceof Element && target.closest('[data-tap]')
    if (tapped)
      taps[tapped.getAttribute('data-tap') ?? '']?.()
  })
  document.body.append(screen)
  const close = () => screen.remove()
  // The browser's back button closes the screen too.
  addEventListener('popstate', close, { once: true })
  return close
}
