import { newHomePolicy } from '../hemavara.model';
import { proposalOf } from './proposal';

describe('what a Hemavara proposal says beside the usual', () => {
  const auth = { agentId: 'VM1' };
  const AS_IT_IS = { authenticationData: auth };
  const LEFT_OPEN = { ...AS_IT_IS, sendLinktoCustomer: undefined, sendProposerForm: undefined };
  const SIGNED = { ...AS_IT_IS, isOfflinePaymentDone: 'No', referralStatus: 'REF' };
  const ASKED = {
    ...AS_IT_IS,
    referralStatus: 'STP',
    sendLinktoCustomer: 'Yes',
    sendProposerForm: 'No',
  };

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
    const record = { ...newHomePolicy(), auth, referalStatus: 'REF', usertype, otpVerified };
    expect(proposalOf(record, call)).toStrictEqual(said);
  });
});
