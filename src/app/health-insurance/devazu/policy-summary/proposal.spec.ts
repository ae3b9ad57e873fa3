/*
 * Checks which agent a proposal request names. Only the consent request of a Ruvivo agent changes
 * to the bank's agent here, while Ostrel's agents keep their own id, in lower case too.
 */
import { BANK_AGENT } from '../../../common/summary/submission.service';
import { newDevazuRecord } from '../devazu.model';
import { getDevazuProposalFields } from './proposal';

it.each([
  ['submitSummaryDetails', 'RUVIVO7', 'RUVIVO7'],
  ['sendLink', 'VM1', 'VM1'],
  ['sendLink', 'RUVIVO7', 'RUVIVO7'],
  ['getconsent', 'RUVIVO7', BANK_AGENT.agentId],
  ['sendLink', 'OSTREL7', 'OSTREL7'],
  ['getconsent', 'ostrel7', 'ostrel7'],
] as const)('sends "%s" of agent %s in the name of %s', (call, agentId, name) => {
  const record = { ...newDevazuRecord(), authenticationData: { agentId } };
  const { authenticationData, ...otherFields } = getDevazuProposalFields(record, call);
  expect(authenticationData?.agentId).toBe(name);
  // The strict comparison also fails if the function adds another field.
  expect(otherFields).toStrictEqual({ referralStatus: 'STP' });
});
