import * as Pinia from 'pinia'
import { createSSRApp } from 'vue'
import App from './App.vue'
import { start } from './app/start'
import './static/iconfont/qor-icon.css'
import './static/iconfont/qor-m-icon.css'
// After the icons' own size, so that a class can set another.
import 'virtual:uno.css'

export function createApp() {
  const app = createSSRApp(App)
  start(app)
  return { app, Pinia }
}
