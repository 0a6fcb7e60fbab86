import { fileURLToPath } from 'node:url'
import { loadEnv } from 'vite'

const ROOT = fileURLToPath(new URL('../..', import.meta.url))

/** Where the phone app and the mini program look for their services: fixed when they were built. */
export const BUILT_IN_ORIGIN = new URL(loadEnv('production', ROOT).VITE_SERVICES_URL).origin
