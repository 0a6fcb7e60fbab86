import type { InjectionKey } from 'vue'

/** For what a tab or a sheet draws: what covers the whole screen elsewhere covers only that, and goes with it. */
export const IN_PART: InjectionKey<boolean> = Symbol('in part')
