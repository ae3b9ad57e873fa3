import { MotorRecord, newMotorRecord, Referral } from './motor.model';
import {
  findNextReferralStep,
  isReferralApproved,
  ReferralFacts,
  ReferralStep,
} from './referral-state';

/** A complete proposal for a car, which the insurer wants to look at. */
function car(referral: Partial<Referral> = {}, quoteStatus = 'A') {
  const price = { PREMIUM: 4200 };
  const record: MotorRecord = { ...newMotorRecord(), isFinal: true, price, quoteStatus };
  Object.assign(record.vehicleDetails, { engineNumber: 'EN1', chassisNumber: 'CH1' });
  Object.assign(record.vehicleDetails, { typeOfCover: 'Comprehensive', previousPolicyNo: 'SA1' });
  Object.assign(record.proposerDetails, { firstName: 'Arvind', permanentAddress1: 'Hill Road 9' });
  Object.assign(record.referral, referral);
  return record;
}

const SENT = { policyId: 'E1' };
const APPROVED = { ...SENT, answer: 'Approved' };
const REJECTED = { ...SENT, answer: 'Rejected' };
const WANTED = ['Pan Card'];
const CORRECTED = { isCorrected: true };
const SIGNED = { isNeeded: true, documents: ['Proposal Form'] };

it.each<[string, MotorRecord, Partial<ReferralFacts>, ReferralStep]>([
  ['that nobody has to look at', car(), { requirements: { isNeeded: false } }, 'nothing'],
  ['that lacks its papers', newMotorRecord(), {}, 'nothing'],
  ['that is paid', { ...car(), isPaymentDone: 'Yes' }, CORRECTED, 'nothing'],
  ['without the wanted documents', car(), { typesOnFile: [] }, 'documents'],
  ['with all documents', car(), {}, 'submit'],
  ['with a signed form', car(), { requirements: SIGNED, typesOnFile: ['Proposal form'] }, 'submit'],
  ['that the insurer has', car(SENT), {}, 'notify'],
  ['whose number only this browser knows', car(), { localRecord: car(SENT) }, 'notify'],
  ['with an answer, but no number', car({ answer: 'Under review' }), {}, 'nothing'],
  ['that is approved', car(APPROVED, 'Q'), {}, 'nothing'],
  ['that is rejected', car(REJECTED, 'R'), {}, 'nothing'],
  ['corrected since it was approved', car(APPROVED, 'Q'), CORRECTED, 'submit'],
  ['corrected since it was rejected', car(REJECTED, 'R'), CORRECTED, 'submit'],
  ['corrected, without documents', car(SENT), { ...CORRECTED, typesOnFile: [] }, 'documents'],
])('a quote %s: what is due at the insurer', (_, savedQuote, known, due) => {
  const requirements = { isNeeded: true, documents: WANTED };
  const all = { savedQuote, isCorrected: false, requirements, typesOnFile: WANTED, ...known };
  expect(findNextReferralStep(all).nextStep).toBe(due);
});

const TWO_WANTED = ['Pan Card', 'Form 60'];
const KNOWN = { typesOnFile: ['Pan Card'], areDocumentsKnown: true };

it.each<[string, MotorRecord, Partial<ReferralFacts>, boolean]>([
  ['is approved, with some of the documents', car(APPROVED, 'Q'), KNOWN, true],
  ['is rejected, with some of the documents', car({}, 'R'), KNOWN, true],
  ['is approved without any', car(APPROVED, 'Q'), { ...KNOWN, typesOnFile: [] }, false],
  ['is approved with all', car(APPROVED, 'Q'), { ...KNOWN, typesOnFile: TWO_WANTED }, false],
  [
    'is approved, while their list is missing',
    car(APPROVED, 'Q'),
    { typesOnFile: ['Pan Card'] },
    false,
  ],
  ['has no answer yet', car(SENT), KNOWN, false],
])('tells by its documents whether a quote was corrected that %s', (_, savedQuote, known, is) => {
  const requirements = { isNeeded: true, documents: TWO_WANTED };
  const state = findNextReferralStep({
    savedQuote,
    isCorrected: false,
    requirements,
    typesOnFile: [],
    ...known,
  });
  expect(state.isCorrected).toBe(is);
});

it('what the insurer wants is known here, where nobody tells it', () => {
  const localRecord = car({ isNeeded: true, documents: WANTED });
  const all = {
    savedQuote: car({}, 'Q'),
    localRecord,
    isCorrected: false,
    requirements: {},
    typesOnFile: [],
  };
  expect(findNextReferralStep(all).nextStep).toBe('documents');
});

it('an answer still counts for a quote that was paid, whatever it says otherwise', () => {
  const savedQuote: MotorRecord = { ...car(APPROVED), isPaymentDone: 'Yes' };
  const requirements = { isNeeded: true, documents: [] };
  const { referral } = findNextReferralStep({
    savedQuote,
    requirements,
    typesOnFile: [],
    ...CORRECTED,
  });
  expect(referral.answer).toBe('Approved');
});

it.each([
  ['A', { isNeeded: true, answer: 'Approved' }, true],
  ['Q', { isNeeded: true, answer: 'Rejected' }, false],
  ['Q', { isNeeded: false, answer: 'Approved' }, false],
])('a quote of status "%s", of which is known %j, is approved: %s', (status, referral, is) => {
  expect(isReferralApproved(car(referral, status))).toBe(is);
});
