import { environment } from '../../environments/environment';
import { SellerService } from '../common/session/seller.service';
import { SELLERS_EDITION } from '../health-insurance/varel-topup/varel-topup.rules';
import { BANKS_EDITION } from './banks-edition';
import { HealthPolicyModel, newBankPolicy } from './health.model';
import { BANKS_TOP_UP } from './health.product';

const seller = (flags: object) =>
  ({ agentForQuoteBy: () => ({}), flags: () => flags }) as unknown as SellerService;
const RUVIVO = { enableruvivoProducts: true };
const CALL_CENTRE = { enableCallcenterProducts: true };

it.each<[string, Partial<HealthPolicyModel>, object, string | undefined]>([
  ['a new quote', {}, RUVIVO, 'RUVIVOUser'],
  ['a quote of the bank', { usertype: 'RUVIVOUser' }, CALL_CENTRE, 'CallCenterUser'],
  ["Tamrin's employee", { usertype: 'MicroSite' }, CALL_CENTRE, 'MicroSite'],
  ['a quote that an agent only opens', { usertype: 'RUVIVOUser' }, {}, 'RUVIVOUser'],
])('goes on with %s %j, in a session with %j, as %s', (_, known, flags, usertype) => {
  const record = { ...newBankPolicy(), ...known, ...(known.usertype && { quoteId: 'VTU-1' }) };
  BANKS_EDITION.setSeller(record, seller(flags));
  expect(record.usertype).toBe(usertype);
});

it.each([
  ['RUVIVOUser', undefined, 'health-premium-form'],
  ['RUVIVOUser', '1001', 'insurer-details'],
  ['CallCenterUser', undefined, 'insurer-details'],
])('opens a new quote of a %s with the manager %s again at %s', (usertype, manager, screen) => {
  const ruvivoDetails = { ruvivoAccountManagerCode: manager };
  const record = { ...newBankPolicy(), usertype, ruvivoDetails };
  expect(BANKS_EDITION.startScreen(seller({}), record)).toBe(screen);
});

it.each([
  [{ permanentAddress1: '27 Station Road' }, undefined, 'Yes'],
  [{ permanentAddress1: '27 Station Road' }, 'No', 'No'],
  [{}, undefined, 'No'],
])('knows no direct customers, and takes %j with the KYC flag %s for "%s"', (told, flag, kyc) => {
  const record = newBankPolicy();
  const proposerDetailsData = { ...record.proposerDetailsData, ...told };
  const parts = { ...record, proposerDetailsData, eKYCVerified: flag };
  if (!flag) delete parts.eKYCVerified;
  BANKS_EDITION.applySavedQuote!(record, { agent: {}, parts }, seller({}));
  expect(record).toMatchObject({ isdirectCustomer: 'No', eKYCVerified: kyc });
});

it.each([
  ['Annexures_TAMRIN1.pdf', { campaignCode: 'TAMRIN1', agentdetails: { agentId: 'RUVIVO' } }],
  ['Annexures_TAMRIN1.pdf', { agentdetails: { agentId: 'RORO' } }],
  ['Annexures_RUVIVO.pdf', { campaignCode: 'ruvivo1' }],
  ['Annexures_RUVIVO.pdf', { agentdetails: { agentId: 'ruvivo' } }],
])('knows by which terms a saved quote is sold: %s, from %j', (terms, told) => {
  const saved = newBankPolicy();
  delete saved.campaignCode;
  const record = newBankPolicy();
  const parts = { ...saved, quoteId: 'VTU-1', ...told };
  BANKS_EDITION.applySavedQuote!(record, { agent: {}, parts }, seller({}));
  expect({ ...BANKS_TOP_UP, ...BANKS_TOP_UP.termsAndOffers!(record) }.terms).toBe(terms);
});

it.each([
  [RUVIVO, 'RUVIVO1', environment.RUVIVO_PARTY_CODE],
  [CALL_CENTRE, 'RUVIVO1', environment.CALL_CENTRE_PARTY_CODE],
  [RUVIVO, 'TAMRIN1', undefined],
])(
  'takes premiums at the office of whoever has %j, where a saved quote of %s does not tell it: %s',
  (flags, campaignCode, partyCode) => {
    const record = newBankPolicy();
    const parts = { ...newBankPolicy(), campaignCode };
    BANKS_EDITION.applySavedQuote!(record, { agent: {}, parts }, seller(flags));
    expect(BANKS_EDITION.offlinePaymentRules(record, seller(flags)).partyCode).toBe(partyCode);
  },
);

it.each([
  ['RUVIVOUser', 'Receipt, Cheque, FundsTransfer, ApprovedReference'],
  ['CallCenterUser', ''],
])('sends the declarations of a %s along with these payments: %s', (usertype, types) => {
  const { rulesByType } = BANKS_EDITION.offlinePaymentRules(
    { ...newBankPolicy(), usertype },
    seller({}),
  );
  const told = Object.entries(rulesByType).filter(([, rule]) => rule.reportsDeclarations);
  expect(told.map(([type]) => type).join(', ')).toBe(types);
});

it.each([
  ['at the bank', BANKS_EDITION],
  ['among agents', SELLERS_EDITION],
])(
  'asks for the link that goes out, before the consent, too, sold %s',
  (_, { getProposalFields }) => {
    const record = { ...newBankPolicy(), usertype: 'RUVIVOUser' };
    for (const otpVerified of [false, true]) {
      expect(getProposalFields({ ...record, otpVerified }, 'sendLink', seller({}))).toStrictEqual({
        referralStatus: record.referralStatus,
      });
    }
  },
);

it.each([
  ['in the name of the bank, when signed in', { agentId: 'RORO' }, 'NH647740', ''],
  ['in their own, from their link', undefined, undefined, 'STP'],
])('hands in what employees of Tamrin have changed %s', (_, auth, agentId, referralStatus) => {
  const record = { ...newBankPolicy(), usertype: 'MicroSite' };
  const visitor = { ...seller({}), auth: () => auth } as SellerService;
  const sent = BANKS_EDITION.getProposalFields(record, 'submitSummaryDetails', visitor);
  expect([sent.authenticationData?.agentId, sent.referralStatus]).toEqual([
    agentId,
    referralStatus,
  ]);
});
