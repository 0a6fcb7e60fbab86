import type { Done, Part, Phone } from '../phone'
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'

interface Manifest {
  plus: {
    tabBar: {
      list: { text: string, iconPath: string, selectedIconPath: string }[]
      color: string
      selectedColor: string
    }
  }
}

/** The tab bar. The phone draws it, not the app's pages, as the manifest in the bundle describes it. */
export function tabBar({ screen, bundle, events, views }: Phone): Part {
  const manifest: Manifest = JSON.parse(readFileSync(join(bundle, 'manifest.json'), 'utf8'))
  const { list, color, selectedColor } = manifest.plus.tabBar
  const badges = new Map<number, string>()
  const urlOf = (picture: string) => pathToFileURL(join(bundle, picture)).href
  let selected = 0

  function draw() {
    const tabs = list.map(({ text, iconPath, selectedIconPath }, at) => at === selected
      ? { text, color: selectedColor, icon: urlOf(selectedIconPath), badge: badges.get(at) }
      : { text, color, icon: urlOf(iconPath), badge: badges.get(at) })
    void screen.locator('#tabs').evaluate((bar, tabs) => bar.replaceChildren(...tabs.map(({ text, color, icon, badge }, at) => {
      const tab = document.createElement('button')
      tab.style.color = color
      tab.append(Object.assign(new Image(), { src: icon }), text)
      if (badge !== undefined)
        tab.append(Object.assign(document.createElement('i'), { textContent: badge }))
      tab.setAttribute('onclick', `tellPhone('tab', ${at})`)
      return tab
    })), tabs).catch(() => {})
  }

  function setBadge(index: number, text?: string) {
    text === undefined ? badges.delete(index) : badges.set(index, text)
    draw()
  }

  return {
    modules: {
      'uni-tabview': {
        onClick(listener: Done<{ index: number }>) {
          events.addEventListener('tab', index => listener({ index: Number(index) }))
          draw()
        },
        onMaskClick() {},
        onMidButtonClick() {},
        switchSelect({ index }: { index: number }) {
          selected = index
          draw()
        },
        append({ id }: { id: string }, done: Done<{ code: number }>) {
          const view = views.get(id)
          if (view)
            view.isTab = true
          done({ code: view ? 0 : 1 })
        },
        setTabBarBadge: ({ index, text }: { index: number, text: string }) => setBadge(index, text),
        removeTabBarBadge: ({ index }: { index: number }) => setBadge(index),
        showTabBarRedDot: ({ index }: { index: number }) => setBadge(index, ''),
        hideTabBarRedDot: ({ index }: { index: number }) => setBadge(index),
      },
    },
  }
}
