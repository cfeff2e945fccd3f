/* Closing the account. */

export const userLogout = 'customer-api/user/logout'
