import * as Pinia from 'pinia'
import { createSSRApp } from 'vue'
import App from './App.vue'
import { pinia } from './store'
import 'virtual:uno.css'

export function createApp() {
  const app = createSSRApp(App)
  app.use(pinia)
  return { app, Pinia }
}
