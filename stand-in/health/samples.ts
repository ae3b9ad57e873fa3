import {
  HealthPolicyModel,
  newBankTopUpInsured,
  newBankTopUpRecord,
} from '../../src/app/health/health.model';
import { BANK_HEALTH } from '../../src/app/health/questions';
import { healthStages, namedFamily, withAnswers } from '../quotes/health-samples';
import { Person } from '../quotes/people';
import { Samples } from '../quotes/samples';

export const samples = {
  count: 12,
  shared: ['RORO'],
  seller: 'ruvivo',
  newRecord: newBankTopUpRecord,
  stages: {
    ...healthStages(
      newBankTopUpInsured,
      { sumInsured: '1500000', deductibleAmount: '200000', coverageType: 'Family Floater' },
      sellerOf,
    ),
    /** Answers all health questions with "No". */
    medical: (person, auth) => ({ insuredDetailsData: answered(person, auth.agentId) }),
  },
} satisfies Samples<HealthPolicyModel>;

function answered(person: Person, agentId: string) {
  const insuredDetailsData = namedFamily(person, newBankTopUpInsured).map(withAnswers);
  const record = { ...newBankTopUpRecord(), ...sellerOf(agentId), insuredDetailsData };
  BANK_HEALTH.applyAnswers(record, BANK_HEALTH.people(record));
  return record.insuredDetailsData;
}

/**
 * Returns the record's fields about the user. The agent id "RORO" stands for employees of the bank
 * Tamrin, "MF…" for the call centre, and all others for staff of the bank Ruvivo.
 */
function sellerOf(agentId: string) {
  const isdirectCustomer = 'No' as const;
  if (agentId === 'RORO') {
    const bankDetails = [{ propertyName: 'employeeId', propertyValue: 'Anil Deshmukh' }];
    const bankinfo = { bankDetails };
    return { usertype: 'MicroSite', campaignCode: 'TAMRIN1', isdirectCustomer, bankinfo };
  }
  const usertype = agentId.startsWith('MF') ? 'CallCenterUser' : 'RUVIVOUser';
  return { usertype, campaignCode: 'ruvivo1', isdirectCustomer, autoRenewal: 'Yes' as const };
}
