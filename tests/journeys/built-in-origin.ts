import { fileURLToPath } from 'node:url'
import { loadEnv } from 'vite'

const ROOT = fileURLToPath(new URL('../..', import.meta.url))

/** The services' address that is built into the phone app and the mini program. */
export const BUILT_IN_ORIGIN = new URL(loadEnv('production', ROOT).VITE_SERVICES_URL).origin
