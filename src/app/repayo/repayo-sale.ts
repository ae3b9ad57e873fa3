/*
 * Gathers what the shared accident insurance flow has to know to sell Repayo: its product, landing
 * page, rules for papers and payments, and summary. Both the landing route and the routes of the
 * flow are built from the one settings object. The summary is worked out from the record it is
 * given, and its sections name the screen on which their facts can be changed.
 */
import { ABOUT } from '../../environments/insurer/accident';
import { listAmountsBetween } from '../common/fields/money';
import { Fact } from '../common/look/facts.component';
import { createFourAddressLineControls } from '../common/people/address.form';
import { createCityForm } from '../common/people/city.form';
import { getBankDetail } from '../common/quote/bank-details';
import { FORM_ONLY_RULES, PAPER_FORM_FLAGS } from '../common/summary/documents.rules';
import { createNomineeFact } from '../common/summary/facts';
import { createHealthSection } from '../common/summary/health-section';
import { SummarySection } from '../common/summary/summary-settings';
import {
  AccidentSaleSettings,
  AGENT_PAYMENT_RULES,
} from '../personalaccident-insurance/shared/accident-sale-settings';
import {
  getCoverFacts,
  getInsuredPeopleFacts,
  getNomineeDetails,
  getProposerSummaryFacts,
} from '../personalaccident-insurance/shared/summary-facts';
import {
  getUnansweredHealthQuestions,
  hasCompletedHealthForm,
  HEALTH_QUESTIONS,
  REPAYO_HEALTH,
} from './questions';
import { Repayo } from './repayo.model';
import { REPAYO } from './repayo.product';
import {
  addOmittedBankAndHealthDetails,
  BANK_DETAIL_NAMES,
  findFirstIncompleteScreen,
  getOccupationText,
  isRozuvuPolicyEnabled,
  MAX_SUM_INSURED,
  MIN_SUM_INSURED,
} from './repayo.rules';

/** Users can type lower sums into the field below the slider. */
export const SLIDER_SUMS_INSURED = listAmountsBetween(50000, MAX_SUM_INSURED, 50000);

/**
 * The summary function is declared further down; that works because function declarations are
 * hoisted. A constant holding an arrow function would not be ready here.
 */
export const REPAYO_SALE_SETTINGS: AccidentSaleSettings<Repayo> = {
  product: REPAYO,
  landingSettings: {
    introText: ABOUT.repayo,
    sumInsuredOptions: SLIDER_SUMS_INSURED,
    pageModelKey: 'getQuoteRequestEMI',
    documentFileNames: { 'Policy terms and conditions': REPAYO.terms! },
  },
  addOmittedQuoteFields: addOmittedBankAndHealthDetails,
  findFirstIncompleteScreen,
  // The city controls are spread last, so they would replace an address control of the same name.
  createAddressControls: () => ({
    ...createFourAddressLineControls(),
    ...createCityForm().controls,
  }),
  requiredPaper: 'none',
  getPlanRoot: () => REPAYO.root,
  summarySections: createRepayoSummarySections,
  documentRules: {
    ...FORM_ONLY_RULES,
    reportsDigitalConsent: true,
    // The lowest sum insured needs no signature on paper.
    getSignedFormFlags: ({ product }) => ({
      ...PAPER_FORM_FLAGS,
      isDigitalUpload: (product.sumInsured ?? 0) <= MIN_SUM_INSURED,
    }),
  },
  findSaleHold: () => undefined,
  needsInsurerApproval: true,
  // Sellers with the Rozuvu flag get no offline payment rules. The others get a copy of the agent
  // rules with its own subline, which leaves the shared constant unchanged for other products.
  getOfflinePaymentRules: (_, seller) =>
    isRozuvuPolicyEnabled(seller) ? undefined : { ...AGENT_PAYMENT_RULES, subline: 'Health' },
};

function createRepayoSummarySections(record: Repayo): readonly SummarySection[] {
  // The filter below compares questions by identity. That works because both lists hold the very
  // objects of HEALTH_QUESTIONS; if the unanswered ones were copied, every question would count as
  // answered.
  const unansweredQuestions = getUnansweredHealthQuestions(record);
  const answeredQuestions = HEALTH_QUESTIONS.questions.filter(
    (question) => !unansweredQuestions.includes(question),
  );
  // The health section gets a copy of the health settings limited to the answered questions. Its
  // condition needs a completed form and at least one known answer, so a quote with an address but
  // no saved answers shows none.
  return [
    {
      heading: 'Cover',
      screen: 'get-quote',
      extraLinks: [{ label: 'Previous insurer', screen: 'policy-selection' }],
      facts: [['What it does', ABOUT.repayo], ...getCoverFacts(record)],
    },
    { heading: 'Bank', screen: 'policy-selection', facts: getBankFacts(record) },
    {
      heading: 'Borrower',
      screen: 'insurer-details',
      facts: getBorrowerOrInsuredPeopleFacts(record),
    },
    createHealthSection(
      record,
      { ...REPAYO_HEALTH, sections: () => [{ ...HEALTH_QUESTIONS, questions: answeredQuestions }] },
      hasCompletedHealthForm(record) && !!answeredQuestions.length,
      { heading: 'Health', screen: 'insurer-details' },
    ),
    { heading: 'Proposer', screen: 'proposer-details', facts: getProposerSummaryFacts(record) },
  ];
}

/**
 * Returns the borrower's details without the name, which the section for the proposer shows. If other people are
 * insured, too, returns the details of all.
 */
function getBorrowerOrInsuredPeopleFacts(record: Repayo): Fact[] {
  const [borrower, ...otherInsuredPeople] = record.insuredDetails;
  // One additional insured person is enough to switch to the shared list; the three facts below
  // describe a borrower who is insured alone.
  if (otherInsuredPeople.length) return getInsuredPeopleFacts(record);
  return [
    ['Gender', borrower.gender],
    ['Occupation', getOccupationText(borrower)],
    createNomineeFact(getNomineeDetails(borrower)),
  ];
}

function getBankFacts({ bankinfo }: Repayo): Fact[] {
  // Matched by position with BANK_DETAIL_NAMES: index 0 pairs 'RM Name' with 'Manager', index 2
  // pairs 'Account No' with 'Account'. A change to the order or length of one list needs the same
  // change in the other.
  const detailLabels = ['Manager', "Manager's location", 'Account'];
  return BANK_DETAIL_NAMES.map((detailName, index) => [
    detailLabels[index],
    getBankDetail(bankinfo, detailName),
  ]);
}
