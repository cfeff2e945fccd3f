export { defaultImage } from './images/defaultImage'
/** Addresses of the app's fixed pictures by name. */
export * as imagePath from './images/paths'
