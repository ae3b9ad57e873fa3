import { BANK, LEFT_OPEN } from '../../../common/summary/submission.service';
import { newDevazuPolicy } from '../devazu.model';
import { proposalOf } from './proposal';

it.each([
  ['submitSummaryDetails', 'RUVIVO7', true, false, 'RUVIVO7', {}],
  ['sendLink', 'VM1', false, false, 'VM1', {}],
  ['sendLink', 'RUVIVO7', true, false, BANK.agentId, LEFT_OPEN],
  ['sendLink', 'RUVIVO7', true, true, 'RUVIVO7', {}],
  ['getconsent', 'RUVIVO7', true, false, BANK.agentId, {}],
  ['sendLink', 'OSTREL7', true, false, 'OSTREL7', {}],
  ['getconsent', 'ostrel7', true, false, 'ostrel7', {}],
] as const)(
  '%s by %s, in Ruvivo’s edition: %s, agreed: %s, goes out in the name of %s',
  (call, agentId, isRuvivoEdition, otpVerified, name, more) => {
    const record = { ...newDevazuPolicy(), authenticationData: { agentId }, otpVerified };
    const { authenticationData, ...said } = proposalOf(record, call, isRuvivoEdition);
    expect(authenticationData?.agentId).toBe(name);
    expect(said).toStrictEqual({ referralStatus: 'STP', ...more });
  },
);
