/*
 * Runs determineReferralAndNextStep and isReferralApproved on quotes built in memory, without any
 * request. In the first two tables, a row gives a saved quote and only the facts that differ from
 * the defaults in the test body, which merges both and compares one field of the result. Several
 * rows share the constants below, so changing one constant can alter many cases.
 */
import { MotorRecord, newMotorRecord, Referral } from './motor.model';
import {
  determineReferralAndNextStep,
  isReferralApproved,
  ReferralFacts,
  ReferralStep,
} from './referral-state';

/** A complete proposal for a car that the insurer has to review. */
function car(referral: Partial<Referral> = {}, quoteStatus = 'A') {
  const price = { PREMIUM: 4200 };
  const record: MotorRecord = { ...newMotorRecord(), isFinal: true, price, quoteStatus };
  Object.assign(record.vehicleDetails, { engineNumber: 'EN1', chassisNumber: 'CH1' });
  Object.assign(record.vehicleDetails, { typeOfCover: 'Comprehensive', previousPolicyNo: 'SA1' });
  Object.assign(record.proposerDetails, { firstName: 'Arvind', permanentAddress1: 'Hill Road 9' });
  // Applied last, so a caller's answer, policy ID or requirements replace the defaults of a new
  // record.
  Object.assign(record.referral, referral);
  return record;
}

const SENT = { policyId: 'E1' };
const APPROVED = { ...SENT, answer: 'Approved' };
const REJECTED = { ...SENT, answer: 'Rejected' };
const WANTED = ['Pan Card'];
const CORRECTED = { isCorrected: true };
/**
 * findMissingDocumentTypes turns this type into "Proposal form" before it compares, so only a file
 * with the small "f" satisfies it.
 */
const SIGNED = { isNeeded: true, documents: ['Proposal Form'] };

// Missing documents come before submission, so a corrected quote without them yields "documents".
// A correction otherwise yields "submit" even with policy ID "E1", but payment outranks it.
it.each<[string, MotorRecord, Partial<ReferralFacts>, ReferralStep]>([
  ['that needs no review', car(), { requirements: { isNeeded: false } }, 'nothing'],
  ['that is incomplete', newMotorRecord(), {}, 'nothing'],
  ['that is paid', { ...car(), isPaymentDone: 'Yes' }, CORRECTED, 'nothing'],
  ['without the required documents', car(), { typesOnFile: [] }, 'documents'],
  ['with all documents', car(), {}, 'submit'],
  ['with a signed form', car(), { requirements: SIGNED, typesOnFile: ['Proposal form'] }, 'submit'],
  ['that the insurer has received', car(SENT), {}, 'notify'],
  ['whose policy ID only this browser knows', car(), { localRecord: car(SENT) }, 'notify'],
  ['with an answer, but no policy ID', car({ answer: 'Under review' }), {}, 'nothing'],
  ['that is approved', car(APPROVED, 'Q'), {}, 'nothing'],
  ['that is rejected', car(REJECTED, 'R'), {}, 'nothing'],
  ['corrected since it was approved', car(APPROVED, 'Q'), CORRECTED, 'submit'],
  ['corrected since it was rejected', car(REJECTED, 'R'), CORRECTED, 'submit'],
  ['corrected, without documents', car(SENT), { ...CORRECTED, typesOnFile: [] }, 'documents'],
])('finds the next step for a quote %s', (_, savedQuote, known, expectedStep) => {
  const requirements = { isNeeded: true, documents: WANTED };
  // `known` comes last and replaces whole values: a row with its own `requirements` loses the
  // default document list, and the one in the referral is used instead.
  const all = { savedQuote, isCorrected: false, requirements, typesOnFile: WANTED, ...known };
  expect(determineReferralAndNextStep(all).nextStep).toBe(expectedStep);
});

/**
 * Two types are needed, because a list of one can't be partly missing.
 */
const TWO_WANTED = ['Pan Card', 'Form 60'];
/**
 * One of two types is missing, and 0 < 1 < 2 marks the answer as outdated. With no files, 2 < 2
 * fails, so the answer stands.
 */
const KNOWN = { typesOnFile: ['Pan Card'], treatsMissingDocumentsAsCorrection: true };

// The rejected row has no answer text: status "R" alone counts as an answer here.
it.each<[string, MotorRecord, Partial<ReferralFacts>, boolean]>([
  ['is approved, with some of the documents', car(APPROVED, 'Q'), KNOWN, true],
  ['is rejected, with some of the documents', car({}, 'R'), KNOWN, true],
  ['is approved without documents', car(APPROVED, 'Q'), { ...KNOWN, typesOnFile: [] }, false],
  [
    'is approved with all documents',
    car(APPROVED, 'Q'),
    { ...KNOWN, typesOnFile: TWO_WANTED },
    false,
  ],
  [
    'is approved, but has no list of documents',
    car(APPROVED, 'Q'),
    { typesOnFile: ['Pan Card'] },
    false,
  ],
  ['has no answer yet', car(SENT), KNOWN, false],
])('detects a correction by the documents of a quote that %s', (_, savedQuote, known, expected) => {
  const requirements = { isNeeded: true, documents: TWO_WANTED };
  const state = determineReferralAndNextStep({
    savedQuote,
    isCorrected: false,
    requirements,
    typesOnFile: [],
    ...known,
  });
  expect(state.isCorrected).toBe(expected);
});

it("uses the insurer's requirements from this browser's record if the reply has none", () => {
  const localRecord = car({ isNeeded: true, documents: WANTED });
  // Status "Q" matters: with "A", the review would be needed even without the local record.
  const all = {
    savedQuote: car({}, 'Q'),
    localRecord,
    isCorrected: false,
    requirements: {},
    typesOnFile: [],
  };
  expect(determineReferralAndNextStep(all).nextStep).toBe('documents');
});

it("keeps the insurer's answer for a paid quote, even after a correction", () => {
  // Payment stops the correction from clearing the answer.
  const savedQuote: MotorRecord = { ...car(APPROVED), isPaymentDone: 'Yes' };
  const requirements = { isNeeded: true, documents: [] };
  const { referral } = determineReferralAndNextStep({
    savedQuote,
    requirements,
    typesOnFile: [],
    ...CORRECTED,
  });
  expect(referral.answer).toBe('Approved');
});

// The answer outranks the status in both directions, but neither counts if no review is needed.
it.each([
  ['A', { isNeeded: true, answer: 'Approved' }, true],
  ['Q', { isNeeded: true, answer: 'Rejected' }, false],
  ['Q', { isNeeded: false, answer: 'Approved' }, false],
])('for status "%s" and the referral %j, a quote is approved: %s', (status, referral, expected) => {
  expect(isReferralApproved(car(referral, status))).toBe(expected);
});
