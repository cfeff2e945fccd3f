/* Invoices. */

export const invoiceApply = '/order-api/invoice/apply'
export const invoiceCompanies = '/order-api/invoice/companies'
export const invoiceDetail = '/order-api/invoice/detail'
export const invoiceStatus = '/order-api/invoice/status'
export const invoiceSendEmail = '/order-api/invoice/send-email'
/**
 * The path ends in company-info, not in the key's words; invoiceCompanies is a separate endpoint
 * on the same prefix.
 */
export const getCompanyDetailByCode = '/order-api/invoice/company-info'
