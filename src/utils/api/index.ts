/*
 * Paths of the group's services by endpoint key. Every key is a constant of its own, so that a build
 * holds only the paths that are requested, and a misspelt key does not compile.
 */
export * as $api from './endpoints'
export * as api from './endpoints'
export * as local from './local'
export * as urls from './urls'
