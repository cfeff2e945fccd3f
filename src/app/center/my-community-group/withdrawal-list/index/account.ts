import type { CommissionInfo } from '../../services'

/** The account that a commission is paid to. */
export const accountRows = ({ cash_name, cash_account, cash_bank, cash_branch }: Partial<CommissionInfo>) =>
  [
    ['收款人', cash_name],
    ['收款账户', cash_account],
    ['开户行', cash_bank],
    ['开户支行', cash_branch],
  ] as const
