import { MotorRecord, newMotorRecord, Referral } from './motor.model';
import { isApproved, ReferralFacts, referralState, ReferralStep } from './referral-state';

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
  ['without the wanted documents', car(), { onFile: [] }, 'documents'],
  ['with all documents', car(), {}, 'hand over'],
  ['with a signed form', car(), { requirements: SIGNED, onFile: ['Proposal form'] }, 'hand over'],
  ['that the insurer has', car(SENT), {}, 'news'],
  ['whose number only this browser knows', car(), { localRecord: car(SENT) }, 'news'],
  ['with an answer, but no number', car({ answer: 'Under review' }), {}, 'nothing'],
  ['that is approved', car(APPROVED, 'Q'), {}, 'nothing'],
  ['that is rejected', car(REJECTED, 'R'), {}, 'nothing'],
  ['corrected since it was approved', car(APPROVED, 'Q'), CORRECTED, 'hand over'],
  ['corrected since it was rejected', car(REJECTED, 'R'), CORRECTED, 'hand over'],
  ['corrected, without documents', car(SENT), { ...CORRECTED, onFile: [] }, 'documents'],
])('a quote %s: what is due at the insurer', (_, savedQuote, known, due) => {
  const requirements = { isNeeded: true, documents: WANTED };
  const all = { savedQuote, isCorrected: false, requirements, onFile: WANTED, ...known };
  expect(referralState(all).nextStep).toBe(due);
});

const TWO_WANTED = ['Pan Card', 'Form 60'];
const KNOWN = { onFile: ['Pan Card'], areDocumentsKnown: true };

it.each<[string, MotorRecord, Partial<ReferralFacts>, boolean]>([
  ['is approved, with some of the documents', car(APPROVED, 'Q'), KNOWN, true],
  ['is rejected, with some of the documents', car({}, 'R'), KNOWN, true],
  ['is approved without any', car(APPROVED, 'Q'), { ...KNOWN, onFile: [] }, false],
  ['is approved with all', car(APPROVED, 'Q'), { ...KNOWN, onFile: TWO_WANTED }, false],
  ['is approved, while their list is missing', car(APPROVED, 'Q'), { onFile: ['Pan Card'] }, false],
  ['has no answer yet', car(SENT), KNOWN, false],
])('tells by its documents whether a quote was corrected that %s', (_, savedQuote, known, is) => {
  const requirements = { isNeeded: true, documents: TWO_WANTED };
  const state = referralState({
    savedQuote,
    isCorrected: false,
    requirements,
    onFile: [],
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
    onFile: [],
  };
  expect(referralState(all).nextStep).toBe('documents');
});

it('an answer still counts for a quote that was paid, whatever it says otherwise', () => {
  const savedQuote: MotorRecord = { ...car(APPROVED), isPaymentDone: 'Yes' };
  const requirements = { isNeeded: true, documents: [] };
  const { referral } = referralState({ savedQuote, requirements, onFile: [], ...CORRECTED });
  expect(referral.answer).toBe('Approved');
});

it.each([
  ['A', { isNeeded: true, answer: 'Approved' }, true],
  ['Q', { isNeeded: true, answer: 'Rejected' }, false],
  ['Q', { isNeeded: false, answer: 'Approved' }, false],
])('a quote of status "%s", of which is known %j, is approved: %s', (status, referral, is) => {
  expect(isApproved(car(referral, status))).toBe(is);
});
