/*
 * Supplies sample top-up records. `healthStages` gets the maker of an insured person, a default
 * cover and `sellerOf`, which turns an agent id into the seller's fields of a record. The special
 * case replaces both health answers with a value that `checkAnswers` lets pass.
 */
import {
  newTopUpInsured,
  newVarelTopUpRecord,
  VarelTopUpPolicyModel,
} from '../../src/app/health-insurance/varel-topup/varel-topup.model';
import { healthStages, namedFamily, withAnswers } from '../quotes/health-samples';
import { Samples } from '../quotes/samples';
import { GROUP_COMPANIES } from '../users';

export const samples = {
  count: 18,
  shared: GROUP_COMPANIES,
  newRecord: newVarelTopUpRecord,
  stages: healthStages(
    newTopUpInsured,
    { sumInsured: '1000000', deductibleAmount: '200000', coverageType: 'Family Floater' },
    sellerOf,
  ),
  special: {
    /**
     * Leaves two health questions unanswered. This happens if the top-up was sold together with
     * another policy, because that policy's form doesn't ask them.
     */
    'open questions': (person) => ({
      insuredDetailsData: namedFamily(person, newTopUpInsured)
        .map(withAnswers)
        .map((one) => ({ ...one, questionOneAnswer: 'Not', questionTwoAnswer: 'Not' })),
    }),
  },
} satisfies Samples<VarelTopUpPolicyModel>;

function sellerOf(agentId: string) {
  // The first match wins, so an id that contains RUVIVO gives `RUVIVOUser` even if it starts with
  // MF or is a group company.
  const usertype =
    (/RUVIVO/.test(agentId) && 'RUVIVOUser') ||
    (/^MF/.test(agentId) && 'CallCenterUser') ||
    (GROUP_COMPANIES.includes(agentId) && 'micrositeUser');
  if (!usertype) return {};
  return usertype === 'micrositeUser'
    ? ({ usertype, isdirectCustomer: 'No' } as const)
    : ({ usertype, autoRenewal: 'Yes' } as const);
}
