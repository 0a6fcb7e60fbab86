import { presetUni } from '@uni-helper/unocss-preset-uni'
import { defineConfig } from 'unocss'

/** One design pixel (the screen is 375 wide) is two layout units. */
const dp = (pixels: number) => `${pixels * 2}rpx`

export default defineConfig({
  presets: [presetUni({ attributify: false, remRpx: false })],
  // `p-20` is 20 design pixels: the preset writes a fourth of the number in rem.
  postprocess: (util) => {
    for (const entry of util.entries) {
      if (typeof entry[1] === 'string')
        entry[1] = entry[1].replace(/(-?(?:\d*\.)?\d+)rem\b/g, (_, rem: string) => dp(Number(rem) * 4))
    }
  },
  theme: {
    colors: {
      primary: 'rgb(0 90 70)',
      orange: 'rgb(255 106 19)',
      red: 'rgb(216 12 24)',
      blue: 'rgb(55 143 255)',
      green: 'rgb(0 160 120)',
      white: 'rgb(255 255 255)',
      black: 'rgb(0 0 0)',
      neutral: {
        '1B': 'rgb(27 27 27)',
        '66': 'rgb(102 102 102)',
        '99': 'rgb(153 153 153)',
        'BB': 'rgb(187 187 187)',
        'EE': 'rgb(238 238 238)',
        'FF': 'rgb(255 255 255)',
      },
      gray: { 200: 'rgb(238 238 238)', 300: 'rgb(221 221 221)', 400: 'rgb(187 187 187)' },
    },
    fontSize: {
      'xxs': [dp(9), dp(12)],
      'xs': [dp(10), dp(14)],
      'sm': [dp(12), dp(17)],
      'base': [dp(14), dp(20)],
      'lg': [dp(16), dp(23)],
      'xl': [dp(18), dp(26)],
      '2xl': [dp(20), dp(28)],
      '3xl': [dp(24), dp(34)],
      '4xl': [dp(32), dp(44)],
    },
    borderRadius: { DEFAULT: dp(4), xs: dp(2), xl: dp(12), full: '9999px' },
  },
  shortcuts: {
    'bg-gradient-green': 'bg-[linear-gradient(to_bottom_right,#00A078,#005A46)]',
    'bg-gradient-orange': 'bg-[linear-gradient(to_bottom_right,#ff6a13,#ff4013)]',
    'bg-gradient-red': 'bg-[linear-gradient(to_bottom_right,#FF5A44,#D80C18)]',
    'bg-gradient-blue': 'bg-[linear-gradient(to_bottom_right,#6CAAF8,#378FFF)]',
    'flex-center': 'flex items-center',
    'flex-center-center': 'flex items-center justify-center',
    'flex-center-btw': 'flex items-center justify-between',
    'flex-center-end': 'flex items-center justify-end',
    'flex-center-around': 'flex items-center justify-around',
    'flex-y': 'flex flex-col',
  },
})
