import { ABOUT } from '../../environments/insurer/accident';
import { sumsBetween } from '../common/fields/money';
import { Fact } from '../common/look/facts.component';
import { fourAddressLines } from '../common/people/address.form';
import { cityForm } from '../common/people/city.form';
import { bankDetail } from '../common/quote/bank-details';
import { FORM_ONLY, PAPER_FORM_FLAGS } from '../common/summary/documents.rules';
import { nomineeFact } from '../common/summary/facts';
import { healthSection } from '../common/summary/health-section';
import { SummarySection } from '../common/summary/summary-settings';
import {
  AccidentSaleSettings,
  AGENT_PAYMENT_RULES,
} from '../personalaccident-insurance/shared/accident-sale-settings';
import {
  coverFacts,
  nomineeDetails,
  peopleFacts,
  proposerSummary,
} from '../personalaccident-insurance/shared/summary-facts';
import { hasAnswered, HEALTH_QUESTIONS, REPAYO_HEALTH, unansweredQuestions } from './questions';
import { Repayo } from './repayo.model';
import { REPAYO } from './repayo.product';
import {
  BANK_ROWS,
  fillSavedGaps,
  isBankSeller,
  MAX_SUM,
  MIN_SUM,
  missingScreen,
  occupationOf,
} from './repayo.rules';

/** What the slider offers; less is typed. */
export const SUMS_INSURED = sumsBetween(50000, MAX_SUM, 50000);

export const REPAYO_SALE_SETTINGS: AccidentSaleSettings<Repayo> = {
  product: REPAYO,
  landing: {
    about: ABOUT.repayo,
    sums: SUMS_INSURED,
    key: 'getQuoteRequestEMI',
    documents: { 'Policy terms and conditions': REPAYO.terms! },
  },
  fillSavedGaps: fillSavedGaps,
  missingScreen,
  address: () => ({ ...fourAddressLines(), ...cityForm().controls }),
  requiredPaper: 'none',
  rootOf: () => REPAYO.root,
  sections,
  documents: {
    ...FORM_ONLY,
    isAlwaysDigital: true,
    // For the least sum nobody has to sign.
    signedFormFlags: ({ product }) => ({
      ...PAPER_FORM_FLAGS,
      isDigitalUpload: (product.sumInsured ?? 0) <= MIN_SUM,
    }),
  },
  hold: () => undefined,
  needsApproval: true,
  offlinePaymentRules: (_, seller) =>
    isBankSeller(seller) ? undefined : { ...AGENT_PAYMENT_RULES, subline: 'Health' },
};

function sections(record: Repayo): readonly SummarySection[] {
  const unanswered = unansweredQuestions(record);
  const answered = HEALTH_QUESTIONS.questions.filter((one) => !unanswered.includes(one));
  return [
    {
      heading: 'Cover',
      screen: 'get-quote',
      also: [{ label: 'Previous insurer', screen: 'policy-selection' }],
      facts: [['What it does', ABOUT.repayo], ...coverFacts(record)],
    },
    { heading: 'Bank', screen: 'policy-selection', facts: bankFacts(record) },
    { heading: 'Borrower', screen: 'insurer-details', facts: borrowerFacts(record) },
    healthSection(
      record,
      { ...REPAYO_HEALTH, sections: () => [{ ...HEALTH_QUESTIONS, questions: answered }] },
      hasAnswered(record) && !!answered.length,
      { heading: 'Health', screen: 'insurer-details' },
    ),
    { heading: 'Proposer', screen: 'proposer-details', facts: proposerSummary(record) },
  ];
}

/** The name stands with the proposer, who is the same person. */
function borrowerFacts(record: Repayo): Fact[] {
  const [borrower, ...others] = record.insuredDetails;
  if (others.length) return peopleFacts(record);
  return [
    ['Gender', borrower.gender],
    ['Occupation', occupationOf(borrower)],
    nomineeFact(nomineeDetails(borrower)),
  ];
}

function bankFacts({ bankinfo }: Repayo): Fact[] {
  const labels = ['Manager', "Manager's location", 'Account'];
  return BANK_ROWS.map((row, at) => [labels[at], bankDetail(bankinfo, row)]);
}
