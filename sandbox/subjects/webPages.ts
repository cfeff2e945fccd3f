/*
 * Serves the web page that `webPage` finds for the requested address.
 */
import { subject } from '../core'
import { webPage } from '../data/webPages'

export default subject({
  'GET /sandbox/web-page': ({ text, file }) => file(webPage(text('address'))),
})
