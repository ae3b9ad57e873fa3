import { bankRow, withBankRows } from '../../common/quote/bank-rows';
import { ManagerForm } from '../../common/quote/manager-code.component';
import { HomePolicyDetails } from './hemavara.model';

/** What Zozeza wants to know of a sale, in this order. The last three come from its agent's code. */
const ROWS = [
  'Account Number',
  'Branch Code',
  'LG Code',
  'SP Code',
  'Agent Code',
  'zozeza Branch Code',
  'Agent Name',
] as const;
type Row = (typeof ROWS)[number];

export const TYPED_ROWS: readonly { name: Row; pattern: RegExp; text: string }[] = [
  {
    name: 'Account Number',
    pattern: /^\d{15}$/,
    text: 'Account Number must be 15 numeric characters',
  },
  {
    name: 'Branch Code',
    pattern: /^\d{3,4}$/,
    text: 'Branch Code must be 3 or 4 numeric characters',
  },
  { name: 'LG Code', pattern: /^\d{6,}$/, text: 'LG Code must be 6 numeric characters' },
  {
    name: 'SP Code',
    pattern: /^SP.{10}$/i,
    text: 'SP Code must starts with SP following 10 numeric characters',
  },
];

export interface BankEntries {
  /** The values of TYPED_ROWS. */
  rows: string[];
  manager: ReturnType<ManagerForm['getRawValue']>;
  hasLoan: string;
  loanNumber: string;
}

export function bankEntries(record: HomePolicyDetails): BankEntries {
  const { bankinfo, ruvivoDetails: ruvivo, zozezaDetails: zozeza } = record;
  return {
    rows: TYPED_ROWS.map(({ name }) => bankRow(bankinfo, name)),
    manager: { code: ruvivo?.ruvivoAccountManagerCode ?? '', name: ruvivo?.lgName ?? '' },
    hasLoan: record.isLoanApplicable ? 'Yes' : 'No',
    loanNumber: ruvivo?.loanNumber ?? zozeza?.loanNumber ?? '',
  };
}

export function enterBank(record: HomePolicyDetails, entries: BankEntries): void {
  const { rows, manager, hasLoan, loanNumber } = entries;
  const { homeShield } = record.homeProduct;
  record.isLoanApplicable = hasLoan === 'Yes';
  if (homeShield) homeShield.hypothecatedBankFinance = record.isLoanApplicable ? 'Yes' : 'No';
  if (record.usertype === 'zozezaUser') {
    record.isZozezaLoanApplicable = record.isLoanApplicable;
    record.zozezaDetails = { loanNumber };
    TYPED_ROWS.forEach(({ name }, at) => setRow(record, name, rows[at]));
  } else if (record.usertype === 'ruvivoUser') {
    record.ruvivoDetails = {
      ...record.ruvivoDetails,
      ruvivoAccountManagerCode: manager.code,
      lgName: manager.name,
      loanNumber,
    };
  }
}

export function setRow(record: HomePolicyDetails, name: Row, value: string): void {
  record.bankinfo = withBankRows(ROWS, record.bankinfo, { [name]: value });
}
