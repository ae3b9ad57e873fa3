import { rupees } from '../../../common/fields/money';
import { ManagerCodeForm } from '../../../common/quote/manager-code.component';
import { OtherPoliciesEntries } from '../../../common/quote/other-policies.form';
import { PricedChoice, Term } from '../../../common/quote/priced-choice';
import {
  choiceForField,
  paysInParts,
  planChoice,
  SUMS_INSURED,
  TERM_CHOICE_WITH_DATES,
} from '../../shared/price-choices';
import { enterOtherPolicies, otherPoliciesEntries } from '../../shared/price-screen';
import { COVERS } from '../covers';
import { isBoughtByEmployee, ThpPolicyModel } from '../thp.model';
import { DiscountsForm } from './group-discounts.component';

interface Loan {
  isForLoan: string;
  number: string;
}

interface PremiumEntries {
  account: string;
  others: OtherPoliciesEntries;
  discounts: ReturnType<DiscountsForm['getRawValue']>;
  manager: ReturnType<ManagerCodeForm['getRawValue']>;
  loan: Loan;
}

export const PLAN_CHOICE = planChoice(COVERS);
export const SUM_CHOICE: PricedChoice<ThpPolicyModel, number> = choiceForField(
  'sumInsured',
  SUMS_INSURED,
);

/** One year also tells what it costs a day. */
export const TERM_CHOICE: PricedChoice<ThpPolicyModel, Term> = {
  ...TERM_CHOICE_WITH_DATES,
  options: (record) =>
    TERM_CHOICE_WITH_DATES.options(record).map((term) =>
      term.years === '1' && term.price && !paysInParts(record)
        ? { ...term, note: `${rupees(Math.round(term.price / 365))} a day` }
        : term,
    ),
};

export function premiumEntries(record: ThpPolicyModel): PremiumEntries {
  const { isKVCustomer, isKVEmployee } = record.calculatePremiumData;
  const { ruvivoDetails: bank } = record;
  return {
    others: otherPoliciesEntries(record),
    discounts: {
      isEmployee: isBoughtByEmployee(record) ? 'No' : isKVEmployee,
      employee: { company: record.empGroupCompanyName ?? '', number: record.employeeCode ?? '' },
      isCustomer: isKVCustomer,
      customer: {
        company: record.customerGroupCompanyName ?? '',
        number: record.otherInsurancePolicyNumber ?? '',
      },
    },
    manager: { code: bank?.ruvivoAccountManagerCode ?? '', name: bank?.lgName ?? '' },
    account: bank?.ruvivoAccountNumber ?? '',
    loan: {
      isForLoan: record.isLoanApplicable ? 'Yes' : 'No',
      number: bank?.loanNumber ?? '',
    },
  };
}

export function enterPremiumEntries(record: ThpPolicyModel, entries: PremiumEntries): void {
  const { account, discounts, loan, manager, others } = entries;
  if (!isBoughtByEmployee(record)) {
    record.empGroupCompanyName = discounts.employee.company;
    record.employeeCode = discounts.employee.number.trim();
  }
  record.customerGroupCompanyName = discounts.customer.company;
  record.otherInsurancePolicyNumber = discounts.customer.number.trim();
  const { employeeCode = '', otherInsurancePolicyNumber } = record;
  enterOtherPolicies(record, {
    ...others,
    hasPolicy: discounts.isCustomer,
    policyNumber: otherInsurancePolicyNumber,
    isEmployee: employeeCode ? 'Yes' : 'No',
    employeeNumber: employeeCode,
  });
  if (record.userType === 'ruvivoUser') {
    const isForLoan = loan.isForLoan === 'Yes';
    // "No" stands there from the start, also for a saved quote of which only the bank knows.
    if (isForLoan || 'isLoanApplicable' in record) record.isLoanApplicable = isForLoan;
    record.ruvivoDetails = {
      ...record.ruvivoDetails,
      ruvivoAccountManagerCode: manager.code,
      lgName: manager.name,
      ruvivoAccountNumber: account.trim(),
      ...((isForLoan || record.ruvivoDetails?.loanNumber) && { loanNumber: loan.number.trim() }),
    };
  }
}
