/*
 * Tells the shared sale code what is particular to one health policy: the order of its screens,
 * its KYC and price requests, and how to read a customer, a premium or the people from a sale's
 * record. The reading functions work out their results from the record at each call, and this
 * object keeps no state of its own. The premium and the price lines both start from
 * `getChosenPrice`, so they agree on which term counts.
 */
import { formatRupeesShort } from '../../common/fields/money';
import { KYC_RECORD_TARGET } from '../../common/kyc/shared-kyc';
import { describePeopleAndSum } from '../../common/people/family.rules';
import { toCustomer } from '../../common/product/describe';
import { Product } from '../../common/product/product';
import { updateNomineeFields } from '../../common/record-people/nominees';
import { isProposer, withProposer } from '../../common/record-people/people';
import { listChosenCoverTexts } from '../shared/covers';
import { createPriceLines } from '../shared/health-price';
import { formatTermOrInstalment } from '../shared/health-product';
import { COVERS } from './covers';
import { KINFOLD_PROPOSER_ADDRESS } from './home';
import {
  hasTermPrices,
  KINFOLD_NUMBER_FIELDS,
  PremiumReply,
  readPricesRequiringChosenTerm,
  readProposerSaveReply,
} from './kinfold-replies';
import { toKinfoldRequest } from './kinfold-request';
import { KinfoldModel, newKinfoldRecord } from './kinfold.model';
import { applyPrice, getChosenPrice } from './price.rules';

/**
 * The screen names have to match the paths in `kinfold.routes.ts` and the strings that
 * `findFirstIncompleteScreen` returns. `kinfold.rules.ts` imports this constant, so importing from
 * that file here would create a cycle.
 */
export const KINFOLD: Product<KinfoldModel> = {
  name: 'Kinfold',
  kind: 'Health',
  recordKey: 'kinfoldPolicyModel',
  agentKey: 'auth',
  root: '/health-insurance/kinfold',
  steps: {
    Family: ['kinfold-premium-form'],
    'Cover and price': ['kinfold-premium'],
    People: ['insured-details'],
    'Health questions': ['medical-questions', 'additional-medical'],
    Proposer: ['proposer-details'],
    'Check and pay': ['policy-summary', 'offlinepayments'],
  },
  isFamilyEditableAfterLink: true,
  // Returns the screens to leave out, so an empty list means that none is skipped. One illness
  // with a name, for any insured person, is enough to keep the screen. An illness whose name is
  // still empty doesn't count.
  skippedScreens: ({ insuredDetails }) =>
    insuredDetails.some((insured) =>
      insured.additionalMedicalQuestions?.some((illness) => illness.nameOfIllness),
    )
      ? []
      : ['additional-medical'],
  priceScreen: 'kinfold-premium',
  summaryScreen: 'policy-summary',
  searchScreens: ['search-pending-quotes'],
  offlinePaymentScreen: 'offlinepayments',
  terms: 'Policy Wording_Kinfold.pdf',
  offers: COVERS,
  consent: { key: 'Kinfold', base: 'KF_PATH' },
  kyc: {
    key: 'Kinfold',
    target: {
      ...KYC_RECORD_TARGET,
      // This and the next entry come after the spread, so they win over entries of the same name.
      // The list of insured proposers is empty if the proposer isn't insured.
      proposer: (record) => record.proposerInfo,
      insuredProposers: (record) =>
        record.insuredDetails
          .map((insuredPeople) => insuredPeople.insuredInformation)
          .filter(isProposer),
    },
    saveEndpoint: { base: 'KF_PATH', path: '/Product/Kinfold/SaveProposerDetails' },
    readSaveReply: readProposerSaveReply,
    searchOnSummary: { sellerParameter: 'agentId' },
    address: KINFOLD_PROPOSER_ADDRESS,
    priceRequest: {
      endpoint: { base: 'KF_PATH', path: '/Product/Kinfold/CalculatePremium' },
      numberFields: KINFOLD_NUMBER_FIELDS,
      applyPrice: (record, reply: PremiumReply) => {
        // A reply without term prices makes `outcome` false, and a failed reading has `ok` false.
        // Both cases return before the price is written to the record.
        const outcome = hasTermPrices(reply) && readPricesRequiringChosenTerm(reply, record);
        if (!outcome || !outcome.ok) return false;
        // This calls the imported `applyPrice`, not the property that contains this line.
        applyPrice(record, outcome.value);
        return true;
      },
    },
  },
  newRecord: newKinfoldRecord,
  // If the record has a `process`, it replaces this default. It has one after a KYC check has changed the address and
  // requested a new price.
  requestBody: (record) => ({ process: 'SaveProposerDetails', ...toKinfoldRequest(record) }),
  quoteId: (record) => record.quoteId,
  premium: (record) => getChosenPrice(record)?.FINALPREMIUM ?? 0,
  termText: ({ product }) =>
    formatTermOrInstalment(product.periodOfInsurance, product.installmentTerm),
  // Uses `||` because an instalment term of 0 means a single payment: 12 stays 12, but 0 becomes
  // 1.
  paymentsPerYear: ({ product }) => product.installmentTerm || 1,
  coverText: ({ insuredDetails, product: { sumInsured } }) => {
    const family = insuredDetails.map(
      (insured) => insured.insuredInformation.relationshipWithProposer,
    );
    return describePeopleAndSum(family, sumInsured);
  },
  extraCovers: (record) => listChosenCoverTexts(COVERS, record),
  priceLines: (record) => {
    const outcome = getChosenPrice(record);
    // No price and a premium of 0 both give an empty list.
    if (!outcome?.FINALPREMIUM) return [];
    const label = [
      formatRupeesShort(record.product.sumInsured),
      ...listChosenCoverTexts(COVERS, record),
    ];
    return createPriceLines(label.join(', '), { ...outcome, finalPremium: outcome.FINALPREMIUM });
  },
  customer: ({ contactDetails, insuredDetails, proposer, proposerInfo }) => {
    const self = insuredDetails.map((insured) => insured.insuredInformation).find(isProposer);
    // The personal details come either from `proposerInfo`, if it has a first name, or from the
    // insured proposer, never from a mix. The fields after the spread override it, so the PAN is
    // that of `proposerInfo` in both cases. An empty mobile number or e-mail address falls back to
    // the one in `proposer`.
    return toCustomer({
      ...(proposerInfo.firstName ? proposerInfo : self),
      panNumber: proposerInfo.panNumber ?? undefined,
      mobileNumber: contactDetails.mobileNumber || proposer.mobile,
      emailId: contactDetails.emailId || proposer.email,
    });
  },
  people: ({ insuredDetails, proposerInfo }) => {
    const insuredPeople = insuredDetails.map((insured) => insured.insuredInformation);
    return withProposer(insuredPeople, proposerInfo);
  },
  insuredScreen: 'insured-details',
  asksBirthDatesFirst: true,
  nominees: {
    updateEach: ({ generalDetails }, update) =>
      updateNomineeFields(generalDetails, update, {
        firstName: 'nomineeFirstname',
        lastName: 'nomineeLastname',
        dateOfBirth: 'nomineeDob',
      }),
  },
};
