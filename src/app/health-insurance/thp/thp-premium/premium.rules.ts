/*
 * Translates between the THP record and the form of the price screen, in both directions, and
 * defines the plan, sum insured and term choices of that screen. `getPriceScreenEntries` reads the
 * record into entries, and `applyPriceScreenEntries` writes entries back into the record it is
 * given. Both treat a purchase by a group employee specially, and the two conditions have to stay
 * in step, or the known employer could be overwritten.
 */
import { formatRupees } from '../../../common/fields/money';
import { ManagerCodeForm } from '../../../common/quote/manager-code.component';
import { OtherPoliciesEntries } from '../../../common/quote/other-policies.form';
import { PricedChoice, Term } from '../../../common/quote/priced-choice';
import {
  createChoiceForField,
  createPlanChoice,
  paysInInstalments,
  SUMS_INSURED,
  TERM_CHOICE_WITH_DATES,
} from '../../shared/price-choices';
import {
  applyOtherAndPreviousPolicies,
  readOtherAndPreviousPolicies,
} from '../../shared/price-screen';
import { COVERS } from '../covers';
import { isBoughtByGroupEmployee, ThpPolicyModel } from '../thp.model';
import { DiscountsForm } from './group-discounts.component';

interface LoanEntries {
  isForLoan: string;
  number: string;
}

/**
 * Needs an entry for each control of the price screen's form, because `setValue` throws an error
 * if a key is missing or unknown.
 */
interface PriceScreenEntries {
  account: string;
  others: OtherPoliciesEntries;
  discounts: ReturnType<DiscountsForm['getRawValue']>;
  manager: ReturnType<ManagerCodeForm['getRawValue']>;
  loan: LoanEntries;
}

export const PLAN_CHOICE = createPlanChoice(COVERS);
export const SUM_INSURED_CHOICE: PricedChoice<ThpPolicyModel, number> = createChoiceForField(
  'sumInsured',
  SUMS_INSURED,
);

/** For a term of one year, this also shows the price per day, including taxes. */
export const TERM_CHOICE: PricedChoice<ThpPolicyModel, Term> = {
  ...TERM_CHOICE_WITH_DATES,
  // Terms are copied, not changed. A price of 7300 for one year gives 7300 / 365 = 20 a day, and
  // 7500 gives 20.5, rounded to 21. Longer terms, terms without a price and payment in instalments
  // get no note.
  options: (record) =>
    TERM_CHOICE_WITH_DATES.options(record).map((term) =>
      term.years === '1' && term.price && !paysInInstalments(record)
        ? { ...term, note: `${formatRupees(Math.round(term.price / 365))} a day` }
        : term,
    ),
};

/**
 * If `isBoughtByGroupEmployee` is true, the screen states the employee discount as a fact and
 * doesn't ask, so the hidden answer is "No" whatever `isKVEmployee` holds.
 */
export function getPriceScreenEntries(record: ThpPolicyModel): PriceScreenEntries {
  const { isKVCustomer, isKVEmployee } = record.calculatePremiumData;
  const { ruvivoDetails: bankDetails } = record;
  return {
    others: readOtherAndPreviousPolicies(record),
    discounts: {
      isEmployee: isBoughtByGroupEmployee(record) ? 'No' : isKVEmployee,
      employee: { company: record.empGroupCompanyName ?? '', number: record.employeeCode ?? '' },
      isCustomer: isKVCustomer,
      customer: {
        company: record.customerGroupCompanyName ?? '',
        number: record.otherInsurancePolicyNumber ?? '',
      },
    },
    manager: { code: bankDetails?.ruvivoAccountManagerCode ?? '', name: bankDetails?.lgName ?? '' },
    account: bankDetails?.ruvivoAccountNumber ?? '',
    loan: {
      isForLoan: record.isLoanApplicable ? 'Yes' : 'No',
      number: bankDetails?.loanNumber ?? '',
    },
  };
}

export function applyPriceScreenEntries(record: ThpPolicyModel, entries: PriceScreenEntries): void {
  const { account, discounts, loan, manager, others: otherPolicies } = entries;
  // For such a purchase the hidden question's entries aren't an answer from the user, so the
  // employer and code in the record stay.
  if (!isBoughtByGroupEmployee(record)) {
    record.empGroupCompanyName = discounts.employee.company;
    record.employeeCode = discounts.employee.number.trim();
  }
  record.customerGroupCompanyName = discounts.customer.company;
  record.otherInsurancePolicyNumber = discounts.customer.number.trim();
  // Taken from the record, not from the entries, so that the code of a known employee counts as
  // well. A code "E7" gives `isEmployee` "Yes" and `employeeNumber` "E7". These values come after
  // the spread below and so replace the ones from the other policies' form.
  const { employeeCode = '', otherInsurancePolicyNumber } = record;
  applyOtherAndPreviousPolicies(record, {
    ...otherPolicies,
    hasPolicy: discounts.isCustomer,
    policyNumber: otherInsurancePolicyNumber,
    isEmployee: employeeCode ? 'Yes' : 'No',
    employeeNumber: employeeCode,
  });
  if (record.userType === 'ruvivoUser') {
    const isForLoan = loan.isForLoan === 'Yes';
    // If the record has no answer about a loan yet, the form's "No" can be just a default, so it isn't applied.
    if (isForLoan || 'isLoanApplicable' in record) record.isLoanApplicable = isForLoan;
    // The spread keeps bank details that this screen doesn't edit. The loan number is written if
    // the policy is for a loan or a number was recorded before, so a changed answer also updates
    // the old number; otherwise the key isn't added.
    record.ruvivoDetails = {
      ...record.ruvivoDetails,
      ruvivoAccountManagerCode: manager.code,
      lgName: manager.name,
      ruvivoAccountNumber: account.trim(),
      ...((isForLoan || record.ruvivoDetails?.loanNumber) && { loanNumber: loan.number.trim() }),
    };
  }
}
