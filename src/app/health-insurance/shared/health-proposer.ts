import { assignTo } from '../../common/assign-to';
import { enterCkycNumber } from '../../common/kyc/shared-kyc';
import { ProposerSettings } from '../../common/proposal/proposer-form.component';
import { isSelf } from '../../common/record-people/people';
import { HealthPolicyRecord, SAVE_PROCESS } from './health.model';
import { readOnlyFields } from './self-and-proposer';

/** Where the record of a health policy keeps what is asked about the proposer. */
export const HEALTH_PROPOSER_SETTINGS = {
  shows: (record) => readOnlyFields(record.insuredDetailsData.find(isSelf)),
  correctionScreen: 'insurer-details',
  members: (record) => record.insuredDetailsData,
  papers: (record) => record.proposerDetailsData,
  entries: ({ cKYCNumber, proposerDetailsData: proposer }) => ({
    proposer: { ...proposer, aadharNumber: proposer.proposerAadharNumber, cKYCNumber },
    nominee: {
      relation: proposer.nomineeRelationship,
      firstName: proposer.nomineeFirstName,
      lastName: proposer.nomineeLastName,
      dateOfBirth: proposer.nomineeDateOfBirth,
      gender: proposer.nomineeGender,
      sameAddress: proposer.addressCheck,
      address1: proposer.nomineeAddress1,
      address2: proposer.nomineeAddress2,
      pinCode: proposer.nomineePincode,
      city: proposer.nomineeCity,
      state: proposer.nomineeState,
    },
  }),
  enter: (record, { proposer: { aadharNumber, cKYCNumber, ...proposer }, nominee }) => {
    record.process = SAVE_PROCESS.process; // a KYC check sends the record as it is
    enterCkycNumber(record, cKYCNumber);
    assignTo(record.proposerDetailsData, proposer, {
      nationality: 'Indian',
      proposerAadharNumber: aadharNumber,
      nomineeRelationship: nominee.relation,
      nomineeFirstName: nominee.firstName,
      nomineeLastName: nominee.lastName,
      nomineeDateOfBirth: nominee.dateOfBirth,
      nomineeGender: nominee.gender,
      addressCheck: nominee.sameAddress,
      nomineeAddress1: nominee.address1,
      nomineeAddress2: nominee.address2,
      nomineePincode: nominee.pinCode,
      nomineeCity: nominee.city,
      nomineeState: nominee.state,
    });
  },
} satisfies Partial<ProposerSettings<HealthPolicyRecord, unknown>>;
