import { back } from '@/utils/router'
import { useWhenInFront } from './whenInFront'

/**
 * Closes the calling component's page once its work is done. If the user has left that page meanwhile, no other page
 * closes in its place; if another page covers it, it closes when it shows again.
 *
 * With a `count` the pages below it that led to the work close as well: `useClosePage(2)`.
 */
export function useClosePage(count = 1) {
  const whenInFront = useWhenInFront()
  return () => void whenInFront(() => back(count))
}
