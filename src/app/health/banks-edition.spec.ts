/*
 * Checks the rules by which the banks' edition tells apart sales by Ruvivo, the call centre and
 * Tamrin. The tests build a record, pass it with a stubbed seller to the edition, and then read
 * the changed record or the returned fields. Most results depend on `usertype` and `campaignCode`.
 * New bank records start with the campaign code of Tamrin, so a test of another seller has to
 * override one of these fields or let the edition do it.
 */
import { environment } from '../../environments/environment';
import { SellerService } from '../common/session/seller.service';
import { SELLERS_TOP_UP_EDITION } from '../health-insurance/varel-topup/varel-topup.rules';
import { BANKS_TOP_UP_EDITION } from './banks-edition';
import { HealthPolicyModel, newBankTopUpRecord } from './health.model';
import { BANKS_TOP_UP } from './health.product';

/**
 * Offers just the two methods given here. A test that reaches another one, such as `getAuthData`,
 * has to add it.
 */
const seller = (flags: object) =>
  ({ getSellingAgent: () => ({}), getSellerFlags: () => flags }) as unknown as SellerService;
const RUVIVO = { enableruvivoProducts: true };
const CALL_CENTRE = { enableCallcenterProducts: true };

// Without seller flags, `setSeller` returns early, so the last row keeps its user type. The call
// centre replaces Ruvivo's user type, but not "MicroSite", which marks a Tamrin sale.
it.each<[string, Partial<HealthPolicyModel>, object, string | undefined]>([
  ['a new quote', {}, RUVIVO, 'RUVIVOUser'],
  ['a quote from the bank', { usertype: 'RUVIVOUser' }, CALL_CENTRE, 'CallCenterUser'],
  ['a quote of a Tamrin employee', { usertype: 'MicroSite' }, CALL_CENTRE, 'MicroSite'],
  ['a quote that an agent only opens', { usertype: 'RUVIVOUser' }, {}, 'RUVIVOUser'],
])('for %s %j, in a session with %j, sets the user type %s', (_, known, flags, usertype) => {
  // The quote ID is added only to known quotes. A new record also counts as a Tamrin sale by its
  // default campaign code, so with an ID it would be left unchanged.
  const record = { ...newBankTopUpRecord(), ...known, ...(known.usertype && { quoteId: 'VTU-1' }) };
  BANKS_TOP_UP_EDITION.setSeller(record, seller(flags));
  expect(record.usertype).toBe(usertype);
});

it.each([
  ['RUVIVOUser', undefined, 'health-premium-form'],
  ['RUVIVOUser', '1001', 'insurer-details'],
  ['CallCenterUser', undefined, 'insurer-details'],
])('reopens a quote of a %s with the manager code %s at "%s"', (usertype, manager, screen) => {
  const ruvivoDetails = { ruvivoAccountManagerCode: manager };
  const record = { ...newBankTopUpRecord(), usertype, ruvivoDetails };
  expect(BANKS_TOP_UP_EDITION.getStartScreen(seller({}), record)).toBe(screen);
});

// A permanent address implies "Yes" only if the quote has no flag of its own, so an explicit "No"
// wins.
it.each([
  [{ permanentAddress1: '27 Station Road' }, undefined, 'Yes'],
  [{ permanentAddress1: '27 Station Road' }, 'No', 'No'],
  [{}, undefined, 'No'],
])(
  'marks nobody as a direct customer, and reads the proposer %j with the KYC flag %s as verified: %s',
  (proposerFields, flag, kyc) => {
    const record = newBankTopUpRecord();
    const proposerDetailsData = { ...record.proposerDetailsData, ...proposerFields };
    const parts = { ...record, proposerDetailsData, eKYCVerified: flag };
    // Removes the key itself, so that the quote looks like a reply that omits the flag.
    if (!flag) delete parts.eKYCVerified;
    BANKS_TOP_UP_EDITION.applySavedQuote!(record, { agent: {}, parts }, seller({}));
    expect(record).toMatchObject({ isdirectCustomer: 'No', eKYCVerified: kyc });
  },
);

// Ruvivo's agent ID counts only if the quote has no campaign code: in the first row, the code
// TAMRIN1 wins over the agent. In the second row, the agent isn't Ruvivo's, so the record's
// default code remains.
it.each([
  ['Annexures_TAMRIN1.pdf', { campaignCode: 'TAMRIN1', agentdetails: { agentId: 'RUVIVO' } }],
  ['Annexures_TAMRIN1.pdf', { agentdetails: { agentId: 'RORO' } }],
  ['Annexures_RUVIVO.pdf', { campaignCode: 'ruvivo1' }],
  ['Annexures_RUVIVO.pdf', { agentdetails: { agentId: 'ruvivo' } }],
])('uses the terms %s for a saved quote with %j', (terms, savedFields) => {
  const saved = newBankTopUpRecord();
  // A new record already has Tamrin's code, which would prevent the lookup by agent.
  delete saved.campaignCode;
  const record = newBankTopUpRecord();
  // The ID must differ from the one in `record`, because a missing code is added only when another
  // quote is loaded.
  const parts = { ...saved, quoteId: 'VTU-1', ...savedFields };
  BANKS_TOP_UP_EDITION.applySavedQuote!(record, { agent: {}, parts }, seller({}));
  expect({ ...BANKS_TOP_UP, ...BANKS_TOP_UP.termsAndOffers!(record) }.terms).toBe(terms);
});

it.each([
  [RUVIVO, 'RUVIVO1', environment.RUVIVO_PARTY_CODE],
  [CALL_CENTRE, 'RUVIVO1', environment.CALL_CENTRE_PARTY_CODE],
  [RUVIVO, 'TAMRIN1', undefined],
])(
  'for a seller with %j and a saved quote of the campaign %s, records offline payments under the party code %s',
  (flags, campaignCode, partyCode) => {
    const record = newBankTopUpRecord();
    const parts = { ...newBankTopUpRecord(), campaignCode };
    // Has to run before the payment rules are read, because it derives the missing user type from
    // the flags. Without that type, Ruvivo's row would get the call centre's party code.
    BANKS_TOP_UP_EDITION.applySavedQuote!(record, { agent: {}, parts }, seller(flags));
    expect(BANKS_TOP_UP_EDITION.offlinePaymentRules(record, seller(flags)).partyCode).toBe(
      partyCode,
    );
  },
);

it.each([
  ['RUVIVOUser', 'Receipt, Cheque, FundsTransfer, ApprovedReference'],
  ['CallCenterUser', ''],
])('reports the declarations of a %s together with these payments: %s', (usertype, types) => {
  const { rulesByType } = BANKS_TOP_UP_EDITION.offlinePaymentRules(
    { ...newBankTopUpRecord(), usertype },
    seller({}),
  );
  const typesWithDeclarations = Object.entries(rulesByType).filter(
    ([, rule]) => rule.sendsDeclarationsAtOnce,
  );
  // The types are joined in the order in which the rules define them, so the expected text fixes
  // this order, too.
  expect(typesWithDeclarations.map(([type]) => type).join(', ')).toBe(types);
});

it.each([
  ["the banks' edition", BANKS_TOP_UP_EDITION],
  ["the agents' edition", SELLERS_TOP_UP_EDITION],
])(
  'sends the same fields for a payment link before and after the consent, in %s',
  (_, { getProposalFields }) => {
    const record = { ...newBankTopUpRecord(), usertype: 'RUVIVOUser' };
    for (const otpVerified of [false, true]) {
      // `toStrictEqual` also rejects extra keys that are undefined, so no bank field can slip in.
      expect(getProposalFields({ ...record, otpVerified }, 'sendLink', seller({}))).toStrictEqual({
        referralStatus: record.referralStatus,
      });
    }
  },
);

// For a signed-in employee, the agent ID is the bank's party code, not the session's "RORO", and
// the referral status is emptied. Otherwise, the record's own status is sent without
// authentication data.
it.each([
  ["in the bank's name if they are signed in", { agentId: 'RORO' }, 'NH647740', ''],
  ['in their own name if they have a link', undefined, undefined, 'STP'],
])('submits changes by employees of Tamrin %s', (_, auth, agentId, referralStatus) => {
  const record = { ...newBankTopUpRecord(), usertype: 'MicroSite' };
  const visitor = { ...seller({}), getAuthData: () => auth } as SellerService;
  const sent = BANKS_TOP_UP_EDITION.getProposalFields(record, 'submitSummaryDetails', visitor);
  expect([sent.authenticationData?.agentId, sent.referralStatus]).toEqual([
    agentId,
    referralStatus,
  ]);
});
