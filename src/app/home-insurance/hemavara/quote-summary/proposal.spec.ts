/*
 * Checks which fields are added to a proposal for each purpose and user type.
 */
import { newHemavaraRecord } from '../hemavara.model';
import { getHemavaraProposalFields } from './proposal';

describe('the additional fields of a Hemavara proposal', () => {
  const AS_IT_IS = {};
  // These keys must be present with undefined values. `toStrictEqual` tells that apart from an
  // empty object, which `toEqual` would not.
  const LEFT_OPEN = { sendLinktoCustomer: undefined, sendProposerForm: undefined };
  const SIGNED = { isOfflinePaymentDone: 'No', referralStatus: 'REF' };
  const ASKED = { referralStatus: 'STP', sendLinktoCustomer: 'Yes', sendProposerForm: 'No' };

  it.each([
    ['submitSummaryDetails', 'ravododUser', AS_IT_IS],
    ['submitSummaryDetails', 'ruvivoUser', LEFT_OPEN],
    ['submitSummaryDetails', 'zozezaUser', LEFT_OPEN],
    ['sendLink', 'ravododUser', AS_IT_IS],
    // An empty `sendLinktoCustomer` would send no link.
    ['sendLink', 'ruvivoUser', AS_IT_IS],
    ['getconsent', 'ravododUser', ASKED],
    ['getconsent', 'ruvivoUser', LEFT_OPEN],
    ['sendProposalForm', 'ruvivoUser', SIGNED],
  ] as const)('%s, sold by a %s', (call, usertype, said) => {
    // The status REF is set here so that the signed form can be seen to take it from the record.
    const record = { ...newHemavaraRecord(), referalStatus: 'REF', usertype };
    expect(getHemavaraProposalFields(record, call)).toStrictEqual(said);
  });
});
