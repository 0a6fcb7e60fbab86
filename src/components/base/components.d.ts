/** Declares the tags that need no import, so that their props are checked in templates. */
declare module 'vue' {
  export interface GlobalComponents {
    QorCheckbox: typeof import('./qor-checkbox/index.vue')['default']
    QorEmpty: typeof import('./qor-empty/index.vue')['default']
    QorFailed: typeof import('./qor-failed/index.vue')['default']
    QorIcon: typeof import('./qor-icon/index.vue')['default']
    QorImagePop: typeof import('./qor-image-pop/index.vue')['default']
    QorList: typeof import('./qor-list/index.vue')['default']
    QorLoading: typeof import('./qor-loading/index.vue')['default']
    QorNavbar: typeof import('./qor-navbar/index.vue')['default']
    QorPopup: typeof import('./qor-popup/index.vue')['default']
    QorProgress: typeof import('./qor-progress/index.vue')['default']
    QorSearchBar: typeof import('./qor-search-bar/index.vue')['default']
    QorStatusBar: typeof import('./qor-status-bar/index.vue')['default']
    QorTab: typeof import('./qor-tab/index.vue')['default']
    QorToast: typeof import('./qor-toast/index.vue')['default']
  }
}

export {}
