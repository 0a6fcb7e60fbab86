import { openUpdatePage, UPDATE_PAGE, useVersionUpdateStore } from '@/store/modules/version-update'
import { getCurrentRoute } from '@/utils/current-page'
import { interceptNavigation } from './navigation-calls'

/** While the app must be updated, every way leads to the update page, and from there only out of the app. */
export function installUpdateGuard() {
  const version = useVersionUpdateStore()
  interceptNavigation({
    invoke({ url }: { url?: string }) {
      if (!version.mustUpdate)
        return
      const isThere = `/${getCurrentRoute()}` === UPDATE_PAGE
      if (isThere ? !url : url === UPDATE_PAGE)
        return
      if (!isThere)
        openUpdatePage()
      return false
    },
    // The phone drops the update page when it is asked for while another one opens.
    success() {
      const route = getCurrentRoute()
      if (version.mustUpdate && route && `/${route}` !== UPDATE_PAGE)
        openUpdatePage()
    },
  })
}
