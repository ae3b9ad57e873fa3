import { newHomePolicy } from '../hemavara.model';
import { proposalOf } from './proposal';

describe('what a Hemavara proposal says beside the usual', () => {
  const AS_IT_IS = {};
  const LEFT_OPEN = { sendLinktoCustomer: undefined, sendProposerForm: undefined };
  const SIGNED = { isOfflinePaymentDone: 'No', referralStatus: 'REF' };
  const ASKED = { referralStatus: 'STP', sendLinktoCustomer: 'Yes', sendProposerForm: 'No' };

  it.each([
    ['submitSummaryDetails', 'ravododUser', false, AS_IT_IS],
    ['submitSummaryDetails', 'ruvivoUser', true, LEFT_OPEN],
    ['submitSummaryDetails', 'zozezaUser', true, LEFT_OPEN],
    ['sendLink', 'ravododUser', false, AS_IT_IS],
    ['sendLink', 'ruvivoUser', false, LEFT_OPEN],
    // Without a word about it, the bank would take the proposal on at once.
    ['sendLink', 'ruvivoUser', true, AS_IT_IS],
    ['getconsent', 'ravododUser', false, ASKED],
    ['getconsent', 'ruvivoUser', false, LEFT_OPEN],
    ['sendProposalForm', 'ruvivoUser', false, SIGNED],
  ] as const)('%s, sold by a %s, agreed: %s', (call, usertype, otpVerified, said) => {
    const record = { ...newHomePolicy(), referalStatus: 'REF', usertype, otpVerified };
    expect(proposalOf(record, call)).toStrictEqual(said);
  });
});
