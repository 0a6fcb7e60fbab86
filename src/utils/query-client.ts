import { QueryClient } from '@tanstack/vue-query'

/** The one cache of what the services answered; pages, hooks and stores share it. */
export const queryClient = new QueryClient({
  defaultOptions: { queries: { retry: 3 } },
})
