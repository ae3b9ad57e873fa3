/*
 * Translates between the health policy record and the proposer's form. The record keeps the
 * nominee in prefixed fields of the proposer, while the form has separate entries for the proposer
 * and the nominee. Reading and applying mirror each other, so a field added to one needs its
 * counterpart in the other, or an entry is lost when the form opens again.
 */
import { assignKnownFields } from '../../common/assign-to';
import { applyCkycNumber } from '../../common/kyc/shared-kyc';
import { ProposerFormSettings } from '../../common/proposal/proposer-form.component';
import { isProposer } from '../../common/record-people/people';
import { HealthPolicyRecord, SAVE_PROCESS_FIELD } from './health.model';
import { listReadOnlyProposerFields } from './self-and-proposer';

/** The settings that most health products use for the proposer's form. */
export const HEALTH_PROPOSER_SETTINGS = {
  // The read-only fields depend on the proposer's own entry among the insured people, which is
  // undefined if the proposer isn't insured.
  getReadOnlyFields: (record) =>
    listReadOnlyProposerFields(record.insuredDetailsData.find(isProposer)),
  correctionScreen: 'insurer-details',
  getInsuredPeople: (record) => record.insuredDetailsData,
  getTaxPapers: (record) => record.proposerDetailsData,
  // The CKYC number sits on the record itself and the Aadhaar number has another name there, so
  // both are added to the proposer's entries by hand.
  readEntries: ({ cKYCNumber, proposerDetailsData: proposer }) => ({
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
  // Takes these two numbers out of the proposer's entries, because they don't belong in
  // `proposerDetailsData` under these names. The rest is copied by field name.
  applyEntries: (record, { proposer: { aadharNumber, cKYCNumber, ...proposer }, nominee }) => {
    record.process = SAVE_PROCESS_FIELD.process; // a KYC check sends the record with this `process`
    applyCkycNumber(record, cKYCNumber);
    // The nationality isn't read from the form: each save writes "Indian".
    assignKnownFields(record.proposerDetailsData, proposer, {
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
} satisfies Partial<ProposerFormSettings<HealthPolicyRecord, unknown>>;
