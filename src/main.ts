import * as Pinia from 'pinia'
import { createSSRApp } from 'vue'
import App from './App.vue'
import { start } from './app/start'
import './static/iconfont/qor-icon.css'
import './static/iconfont/qor-m-icon.css'
// Comes after the icons' styles, so that a utility class can change the size of an icon.
import 'virtual:uno.css'

export function createApp() {
  const app = createSSRApp(App)
  start(app)
  return { app, Pinia }
}
