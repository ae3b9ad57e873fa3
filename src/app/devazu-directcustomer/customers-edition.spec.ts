/*
 * Tests the customers' edition on fresh Devazu records: what is left in the insured people after a
 * saved quote is applied, and which sales channel an agent ID leads to. Both functions change the
 * record they are given, so the tests read the results from it.
 */
import { SellerService } from '../common/session/seller.service';
import { CUSTOMERS_EDITION } from './customers-edition';
import { DEVAZU_TAMRIN } from './devazu-tamrin.product';

it('sends no top-up answers for the people of a saved quote', () => {
  const record = DEVAZU_TAMRIN.newRecord();
  const insuredDetailsData = [CUSTOMERS_EDITION.createInsured('Self')];
  const parts = { ...record, quoteId: 'Q1', insuredDetailsData };
  // The stub hands back the agent it is given.
  const seller = { getSellingAgent: (agent: object) => agent } as SellerService;
  CUSTOMERS_EDITION.applySavedQuote!(record, { agent: {}, parts }, seller);
  const [sent] = record.insuredDetailsData;
  expect(sent).toMatchObject({ claimDetails: [], portingDetails: [] });
  expect(sent.vtuMedicalQuestionOne).toBeUndefined();
});

const RUVIVO = { userType: 'ruvivoUser', campaignCode: 'ABZ1', isdirectCustomer: 'No' };

// The last ID matches both partners: it keeps 'No' from the first and takes its user type from the
// second.
it.each([
  ['RORO', { isdirectCustomer: 'Yes' }],
  ['ruvivo7', RUVIVO],
  ['OSTREL7', { ...RUVIVO, userType: 'ostrelUser', isdirectCustomer: 'Yes' }],
  ['OSTREL-RUVIVO7', { ...RUVIVO, userType: 'ostrelUser' }],
])(
  "sets the sales channel of a new quote by agent %s, with empty fields for the bank's details",
  (agentId, expectedFields) => {
    const record = DEVAZU_TAMRIN.newRecord();
    CUSTOMERS_EDITION.setSalesChannel(record, agentId, true);
    const { campaignCode, isdirectCustomer, ostrelDetails, ruvivoDetails, userType } = record;
    // Later spreads win, so each case lists only what differs from these defaults.
    expect({ campaignCode, isdirectCustomer, ostrelDetails, ruvivoDetails, userType }).toEqual({
      ...{ campaignCode: undefined, userType: undefined },
      ...{ ostrelDetails: {}, ruvivoDetails: {} },
      ...expectedFields,
    });
  },
);
