import { rupeesInWords } from '../../common/fields/money';
import { RECORD_TARGET } from '../../common/kyc/shared-kyc';
import { coverInWords } from '../../common/people/family.rules';
import { asCustomer } from '../../common/product/describe';
import { Product } from '../../common/product/product';
import { updateNomineeIn } from '../../common/record-people/nominees';
import { isSelf, withProposer } from '../../common/record-people/people';
import { chosenCoverNames } from '../shared/covers';
import { priceLines } from '../shared/health-price';
import { paidTermInWords } from '../shared/health-product';
import { COVERS } from './covers';
import { KINFOLD_HOME } from './home';
import {
  hasPrice,
  KINFOLD_NUMBERS,
  PremiumReply,
  readPrice,
  readSavedProposer,
} from './kinfold-replies';
import { toRequest } from './kinfold-request';
import { KinfoldModel, newKinfoldPolicy } from './kinfold.model';
import { chosenPrice, takePrice } from './price.rules';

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
  skips: ({ insuredDetails }) =>
    insuredDetails.some((one) => one.additionalMedicalQuestions?.some((ill) => ill.nameOfIllness))
      ? []
      : ['additional-medical'],
  priceScreen: 'kinfold-premium',
  summaryScreen: 'policy-summary',
  searchScreens: ['search-pending-quotes'],
  offlineScreen: 'offlinepayments',
  terms: 'Policy Wording_Kinfold.pdf',
  offers: COVERS,
  consent: { key: 'Kinfold', base: 'KF_PATH' },
  kyc: {
    key: 'Kinfold',
    target: {
      ...RECORD_TARGET,
      proposer: (record) => record.proposerInfo,
      insured: (record) =>
        record.insuredDetails.map((insured) => insured.insuredInformation).filter(isSelf),
    },
    save: { base: 'KF_PATH', path: '/Product/Kinfold/SaveProposerDetails' },
    readSaved: readSavedProposer,
    searchesAgain: { by: 'agentId' },
    home: KINFOLD_HOME,
    price: {
      endpoint: { base: 'KF_PATH', path: '/Product/Kinfold/CalculatePremium' },
      numbers: KINFOLD_NUMBERS,
      take: (record, reply: PremiumReply) => {
        const price = hasPrice(reply) && readPrice(reply, record);
        if (!price || !price.ok) return false;
        takePrice(record, price.value);
        return true;
      },
    },
  },
  newRecord: newKinfoldPolicy,
  // The save after the price for another address still asks for that.
  body: (record) => ({ process: 'SaveProposerDetails', ...toRequest(record) }),
  quoteId: (record) => record.quoteId,
  premium: (record) => chosenPrice(record)?.FINALPREMIUM ?? 0,
  term: ({ product }) => paidTermInWords(product.periodOfInsurance, product.installmentTerm),
  payments: ({ product }) => product.installmentTerm || 1,
  cover: ({ insuredDetails, product: { sumInsured } }) => {
    const family = insuredDetails.map((one) => one.insuredInformation.relationshipWithProposer);
    return coverInWords(family, sumInsured);
  },
  extraCovers: (record) => chosenCoverNames(COVERS, record),
  priceLines: (record) => {
    const price = chosenPrice(record);
    if (!price?.FINALPREMIUM) return [];
    const label = [rupeesInWords(record.product.sumInsured), ...chosenCoverNames(COVERS, record)];
    return priceLines(label.join(', '), { ...price, finalPremium: price.FINALPREMIUM });
  },
  customer: ({ contactDetails, insuredDetails, proposer, proposerInfo }) => {
    const self = insuredDetails.map((one) => one.insuredInformation).find(isSelf);
    return asCustomer({
      ...(proposerInfo.firstName ? proposerInfo : self),
      panNumber: proposerInfo.panNumber ?? undefined,
      mobileNumber: contactDetails.mobileNumber || proposer.mobile,
      emailId: contactDetails.emailId || proposer.email,
    });
  },
  people: ({ insuredDetails, proposerInfo }) => {
    const insured = insuredDetails.map((one) => one.insuredInformation);
    return withProposer(insured, proposerInfo);
  },
  insuredScreen: 'insured-details',
  asksBirthFirst: true,
  nominees: {
    updateEach: ({ generalDetails }, update) =>
      updateNomineeIn(generalDetails, update, {
        firstName: 'nomineeFirstname',
        lastName: 'nomineeLastname',
        dateOfBirth: 'nomineeDob',
      }),
  },
};
