/*
 * Requests for the invoice of an order and for company data that can fill its form, plus the mail
 * check that the form's rules use.
 */
import { $api } from '@/utils/api'
import { $http, type Reply, type RequestOptions } from '@/utils/appRequest'

/** How far the invoice of an order is. */
export const invoiceState = { NONE: 0, ISSUED: 1, RUNNING: 2, FAILED: 3, CLOSED: 8, TOO_LATE: 9 } as const

export interface InvoiceRecord {
  status: number
  /** addresses of its documents, separated by commas */
  invoices?: string
}

export const getInvoice = (order_sn?: string) =>
  $http.local.get<Reply<InvoiceRecord | null>>($api.invoiceDetail, { order_sn })

export interface Company {
  name: string
  code: string
}
export interface CompanyFacts {
  corpTaxNo?: string
  corpBank?: string
  corpAddress?: string
  corpTelephone?: string
  corpAccount?: string
}
/**
 * Passed to both company lookups, but not to `getInvoice`, which keeps the default error handling.
 */
const quiet: RequestOptions = { hideError: true }
export const findCompanies = (keyword: string) =>
  $http.local.get<Reply<Company[] | null>>($api.invoiceCompanies, { keyword }, quiet)
export const getCompany = (code: string) =>
  $http.local.get<Reply<CompanyFacts | null>>($api.getCompanyDetailByCode, { code }, quiet)

/**
 * After the @ at least one dot or hyphen is needed, then two to four characters: `lin@mail` fails,
 * and so does an ending of five letters.
 */
export const isMailAddress = (text: string) =>
  /^[A-Za-z0-9]+([-_.][A-Za-z0-9]+)*@([A-Za-z0-9]+[-.])+[A-Za-z0-9]{2,4}$/.test(text)
