import { openUpdatePage, UPDATE_PAGE, useVersionUpdateStore } from '@/store/modules/version-update'
import { getCurrentRoute } from '@/utils/current-page'
import { interceptNavigation } from './navigation-calls'

/** While the app must be updated, each navigation opens the update page, where the customer can only leave the app. */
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
    // Tries again after each navigation, because the phone can't open the update page while another page opens.
    success() {
      const route = getCurrentRoute()
      if (version.mustUpdate && route && `/${route}` !== UPDATE_PAGE)
        openUpdatePage()
    },
  })
}
