/* Kinds of value that all services send. */

/** Ids come as numbers or texts, depending on the service. */
export type Id = string | number
export type Flag = 0 | 1
