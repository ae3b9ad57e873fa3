import { ABOUT } from '../../environments/insurer/accident';
import { sumsBetween } from '../common/fields/money';
import { Fact } from '../common/look/facts.component';
import { fourLines } from '../common/people/address.form';
import { placeForm } from '../common/people/city.form';
import { bankRow } from '../common/quote/bank-rows';
import { FORM_ONLY, ON_PAPER } from '../common/summary/documents.rules';
import { nomineeFact } from '../common/summary/facts';
import { healthSection } from '../common/summary/health-section';
import { SummarySection } from '../common/summary/summary-settings';
import { AccidentSale, AGENTS_WAYS } from '../personalaccident-insurance/shared/accident-sale';
import {
  coverFacts,
  nomineeOf,
  peopleFacts,
  whoBuys,
} from '../personalaccident-insurance/shared/summary-facts';
import { hasAnswered, openQuestions, QUESTIONS, REPAYO_HEALTH } from './questions';
import { Repayo } from './repayo.model';
import { REPAYO } from './repayo.product';
import {
  BANK_ROWS,
  isOfBank,
  LEAST_SUM,
  missingScreen,
  MOST_SUM,
  occupationOf,
  settleSaved,
} from './repayo.rules';

/** What the slider offers; less is typed. */
export const SUMS = sumsBetween(50000, MOST_SUM, 50000);

export const REPAYO_SALE: AccidentSale<Repayo> = {
  product: REPAYO,
  landing: {
    about: ABOUT.repayo,
    sums: SUMS,
    key: 'getQuoteRequestEMI',
    documents: { 'Policy terms and conditions': REPAYO.terms! },
  },
  settle: settleSaved,
  missingScreen,
  address: () => ({ ...fourLines(), ...placeForm().controls }),
  neededPaper: 'none',
  rootOf: () => REPAYO.root,
  sections,
  documents: {
    ...FORM_ONLY,
    staysDigital: true,
    // For the least sum nobody has to sign.
    signedForm: ({ product }) => ({
      ...ON_PAPER,
      isDigitalUpload: (product.sumInsured ?? 0) <= LEAST_SUM,
    }),
  },
  hold: () => undefined,
  needsApproval: true,
  offlineWays: (_, seller) =>
    isOfBank(seller) ? undefined : { ...AGENTS_WAYS, subline: 'Health' },
};

function sections(record: Repayo): readonly SummarySection[] {
  const open = openQuestions(record);
  const answered = QUESTIONS.questions.filter((one) => !open.includes(one));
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
      { ...REPAYO_HEALTH, sections: () => [{ ...QUESTIONS, questions: answered }] },
      hasAnswered(record) && !!answered.length,
      { heading: 'Health', screen: 'insurer-details' },
    ),
    { heading: 'Proposer', screen: 'proposer-details', facts: whoBuys(record) },
  ];
}

/** The name stands with the proposer, who is the same person. */
function borrowerFacts(record: Repayo): Fact[] {
  const [borrower, ...others] = record.insuredDetails;
  if (others.length) return peopleFacts(record);
  return [
    ['Gender', borrower.gender],
    ['Occupation', occupationOf(borrower)],
    nomineeFact(nomineeOf(borrower)),
  ];
}

function bankFacts({ bankinfo }: Repayo): Fact[] {
  const labels = ['Manager', "Manager's location", 'Account'];
  return BANK_ROWS.map((row, at) => [labels[at], bankRow(bankinfo, row)]);
}
