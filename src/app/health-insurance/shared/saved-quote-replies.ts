import { acceptedOutcome, Outcome } from '../../common/backend/outcome';
import { readSavedQuoteRefusal } from '../../common/backend/product-replies';
import {
  FlagsReply,
  readExistingFlags,
  readSavedQuoteFlags,
} from '../../common/backend/quote-flags';
import { addEmptyTextDefaults, isYes, requireValue } from '../../common/backend/reply-values';
import { AdditionMedicalDetail, AuthenticationData } from '../../common/common.model';
import { hasOnlyNoAnswers, withConsistentAnswers } from '../../common/medical/answer-fields';
import { newIllness } from '../../common/medical/medical.rules';
import { calculateBodyMeasures } from '../../common/proposal/insured.rules';
import { isProposer } from '../../common/record-people/people';
import { applySavedQuoteParts, SavedQuoteParts } from '../../common/saved-quote/saved-quote';
import { isAgentIdOfPartner } from '../../common/session/partners';
import { SellerService } from '../../common/session/seller.service';
import { normalizeSavedSwitches } from './covers';
import { HEALTH_PRODUCT_BASE } from './health-product';
import {
  getAnswerAndTickFields,
  getHealthAnswersUnlessEmpty,
  HABIT_QUESTIONS,
} from './health-questions';
import { requirePremium } from './health-replies';
import {
  CalculatePremiumData,
  HealthPolicyRecord,
  InsuredDetailsData,
  newInsured,
  PremiumQuoteDetails,
  ProposerDetailsData,
} from './health.model';
import { removeZerosAndAddInches } from './measures';
import { mergeSelfAndProposer } from './self-and-proposer';

export interface SavedQuote<R extends HealthPolicyRecord> extends SavedQuoteParts<R> {
  parts: Partial<R> & Pick<R, 'calculatePremiumData' | 'premiumQuoteDetails'>;
}

const COPIED_FIELDS = [
  'agentdetails',
  'autoRenewal',
  'cKYCNumber',
  'campaignCode',
  'eKYCVerified',
  'groupCompanyName',
  'isLoanApplicable',
  'isPortablePolicy',
  'isdirectCustomer',
  'quoteStatus',
  'ruvivoDetails',
  'spName',
  'userType',
] as const;

const ANSWER_FIELDS = (['One', 'Two', 'Three', 'Four', 'Five', 'Six', 'Seven'] as const).map(
  (number) => getAnswerAndTickFields(`medicalQuestion${number}`),
);

const SAVED_FLAGS = ['isOfflinePaymentDone', 'offlineConsent', 'offline', 'ruvivoOffline'] as const;

type InsuredReply = Omit<InsuredDetailsData, 'additionMedicalDetails'> & {
  additionMedicalDetails?:
    | AdditionMedicalDetail[]
    | { additionMedicalQuestionInfo?: AdditionMedicalDetail[] | AdditionMedicalDetail };
};

/** A saved quote as back ends return it. Many fields have other names or formats than in requests. */
export type HealthQuoteReply = FlagsReply &
  Partial<Record<(typeof SAVED_FLAGS)[number], string>> &
  Partial<Pick<HealthPolicyRecord, (typeof COPIED_FIELDS)[number] | 'existingInsurerData'>> & {
    calculatePremiumData?: CalculatePremiumData & { policyEndDate: string };
    /** Missing until the insured people are saved. */
    insuredDetailsList?: InsuredReply[];
    proposerDetails?: ProposerDetailsData;
    quoteDetails: PremiumQuoteDetails;
    authenticationData?: AuthenticationData;
    referralReason?: string;
    data?: { Message?: string };
    result?: { statusCode?: string };
    errorMessage?: string;
  };

/**
 * Converts a saved quote into the record's format. The result lacks fields that the reply omits, so that the record
 * keeps its own values. Products with additional fields read those themselves.
 */
export function readSavedHealthQuote<R extends HealthPolicyRecord>(
  reply: HealthQuoteReply,
): Outcome<SavedQuote<R>> {
  const {
    calculatePremiumData,
    insuredDetailsList: insuredPeople,
    proposerDetails: proposer,
  } = reply;
  if (!calculatePremiumData) return readSavedQuoteRefusal(reply);
  const { installmentTerm, policyEndDate, ...premiumData } = calculatePremiumData;
  if (proposer?.address1) requireValue(insuredPeople); // a quote with an address always has people
  const { existingInsurerData: previousPolicies = [] } = reply;
  const hasNoPreviousInsurer = insuredPeople?.[0]?.isInsuredOptingForPortability === 'No';
  const quote = requirePremium(reply.quoteDetails);
  const copiedFields = COPIED_FIELDS.filter((name) => reply[name] || reply[name] === false);
  const savedParts: Partial<HealthPolicyRecord> = {
    process: 'calculatePremium',
    quoteId: requireValue(quote.quoteId),
    ...(quote.referralStatus && { referralStatus: quote.referralStatus }),
    premiumQuoteDetails: [quote],
    calculatePremiumData: {
      ...addEmptyTextDefaults(normalizeSavedSwitches(premiumData), {
        elderMemberDob: '',
        planType: '',
      }),
      version: 'V2',
      policyExpiryDate: policyEndDate,
      installmentTerm: installmentTerm && String(Number(installmentTerm) || 1),
    } as CalculatePremiumData,
    ...(insuredPeople && { insuredDetailsData: insuredPeople.map(readSavedInsuredPerson) }),
    ...(proposer && { proposerDetailsData: readSavedProposer(proposer) }),
    referalReason: reply.referralReason ?? '',
    ...readSavedQuoteFlags(reply),
    ...readExistingFlags(reply, SAVED_FLAGS),
    // An empty list means "no previous insurer" only if the first person doesn't switch from another insurer.
    // Otherwise, the reply just omits the previous policies.
    ...((previousPolicies.length || hasNoPreviousInsurer) && {
      existingInsurerData: previousPolicies,
    }),
    // A bank's customers aren't direct customers. Quotes from agents have the user type "ravododUser" or none.
    ...((reply.userType || 'ravododUser') !== 'ravododUser' && { isdirectCustomer: 'No' }),
    // Some replies have the number of the loan, but not the flag that the policy is for a loan.
    ...(reply.ruvivoDetails?.loanNumber && { isLoanApplicable: true }),
    ...Object.fromEntries(copiedFields.map((name) => [name, reply[name]])),
  };
  mergeSelfAndProposer(
    savedParts.insuredDetailsData?.find(isProposer),
    savedParts.proposerDetailsData ?? {},
  );
  return acceptedOutcome({
    agent: reply.authenticationData ?? {},
    parts: savedParts as SavedQuote<R>['parts'],
  });
}

function readSavedInsuredPerson({
  additionMedicalDetails: illnessReply,
  ...insured
}: InsuredReply) {
  const illnesses = Array.isArray(illnessReply)
    ? illnessReply
    : illnessReply?.additionMedicalQuestionInfo;
  const { lifestyleDetails: habits } = insured;
  const givenAnswers = getHealthAnswersUnlessEmpty(insured.medicalDetails);
  return {
    ...addEmptyTextDefaults(removeZerosAndAddInches(insured), newInsured('')),
    medicalDetails: givenAnswers && withConsistentAnswers(givenAnswers, ANSWER_FIELDS),
    ...(habits && { lifestyleDetails: withConsistentAnswers(habits, HABIT_QUESTIONS.questions) }),
    isChecked: true, // everybody in a saved quote is insured
    // Some replies have a single illness instead of a list.
    additionMedicalDetails:
      (illnesses &&
        [illnesses].flat().map((illness) => addEmptyTextDefaults(illness, newIllness()))) ??
      (givenAnswers && hasOnlyNoAnswers(insured, givenAnswers) ? [] : undefined),
  };
}

/**
 * Returns the proposer's details. Some replies omit whether the nominee lives at the proposer's address, so this
 * compares the two addresses.
 */
function readSavedProposer(proposer: ProposerDetailsData): ProposerDetailsData {
  const addressPairs = [
    [proposer.address1, proposer.nomineeAddress1],
    [proposer.address2, proposer.nomineeAddress2],
    [proposer.city, proposer.nomineeCity],
    [proposer.pinCode, proposer.nomineePincode],
  ];
  const hasSameNomineeAddress =
    !!proposer.address1 &&
    addressPairs.every(
      ([proposerValue, nomineeValue]) => (proposerValue || '') === (nomineeValue || ''),
    );
  const hasDifferentNomineeAddress = addressPairs.some(
    ([proposerValue, nomineeValue]) =>
      proposerValue && nomineeValue && proposerValue !== nomineeValue,
  );
  const isAddressKnown =
    hasSameNomineeAddress || hasDifferentNomineeAddress || proposer.addressCheck !== undefined;
  return {
    ...proposer,
    ...(isAddressKnown && { addressCheck: hasSameNomineeAddress || isYes(proposer.addressCheck) }),
  };
}

/**
 * Writes a saved quote into the record. Some back ends return heights only in centimetres. This adds feet and inches,
 * so that the user doesn't have to enter the heights again.
 */
export function applySavedQuote<R extends HealthPolicyRecord>(
  record: R,
  savedQuote: SavedQuote<R>,
  sellerService: SellerService,
): void {
  applySavedQuoteFields(record, savedQuote, sellerService);
  record.insuredDetailsData = record.insuredDetailsData.map(withFeetAndInches);
}

/**
 * Writes a saved quote into the record of a customer who buys without a seller. Unlike `applySavedQuote`, this doesn't
 * convert centimetres to feet and inches, and customers of the bank Ostrel stay direct customers.
 */
export function applySavedDirectCustomerQuote<R extends HealthPolicyRecord>(
  record: R,
  savedQuote: SavedQuote<R>,
  sellerService: SellerService,
): void {
  const { isdirectCustomer } = record;
  applySavedQuoteFields(record, savedQuote, sellerService);
  if (record.userType === 'ostrelUser') record.isdirectCustomer = isdirectCustomer;
}

function applySavedQuoteFields<R extends HealthPolicyRecord>(
  record: R,
  savedQuote: SavedQuote<R>,
  sellerService: SellerService,
): void {
  const { insuredDetailsData: peopleBefore, isLoanApplicable, isPortablePolicy } = record;
  applySavedQuoteParts(HEALTH_PRODUCT_BASE, record, savedQuote, sellerService);
  const { calculatePremiumData: premiumData } = record;
  premiumData.periodOfInsurance ||= '1'; // a bank requests the price for a link without a term
  premiumData.installmentTerm ||= '1';
  record.insuredDetailsData = record.insuredDetailsData.map((insured) =>
    withPreviousFeetAndInches(insured, peopleBefore),
  );
  // A product whose record lacks these two fields must not send them.
  if (isLoanApplicable === undefined) delete record.isLoanApplicable;
  if (isPortablePolicy === undefined) delete record.isPortablePolicy;
  if (isAgentIdOfPartner('ruvivo', savedQuote.agent.agentId)) record.isdirectCustomer = 'No';
}

function withPreviousFeetAndInches<M extends InsuredDetailsData>(
  person: M,
  peopleBefore: readonly M[],
): M {
  const personWithSameHeight = peopleBefore.find(({ height }) => height === person.height);
  if (person.heightInFeet || !personWithSameHeight?.heightInFeet) return person;
  const { heightInFeet, heightInInch } = personWithSameHeight;
  return { ...person, heightInFeet, heightInInch };
}

/** Adds the height in feet and inches, unless converting it back would change the centimetres. */
function withFeetAndInches<M extends InsuredDetailsData>(person: M): M {
  const { height, heightInFeet } = person;
  if (heightInFeet || !height) return person;
  const inches = Math.round(height / 2.54);
  const measures = calculateBodyMeasures(Math.floor(inches / 12), inches % 12);
  return measures.heightInFeet && measures.height === height ? { ...person, ...measures } : person;
}
