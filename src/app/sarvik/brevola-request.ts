/*
 * Builds the request body from a record. The constants come first, then the complete record with
 * its last price reply, then the derived fields, so that derived values replace the record's own.
 */
import { toYesNoByExactText } from '../common/backend/quote-flags';
import { countChildren } from '../common/people/family.rules';
import type { DevazuBrevola } from './brevola.model';
import { createAccidentCoverFields } from './plans';

const CONSTANT_REQUEST_FIELDS = {
  ProductSelected: '',
  declarationsReject: 'No',
  rejectComment: '',
  ruvivoDetails: {},
};

/**
 * Adults are whoever isn't counted as a child: "Self" and two people with "Son" give 3 persons, 1
 * adult and 2 children. An `emailId` in the proposer's details overrides `email`.
 */
export function toBrevolaRequest(record: DevazuBrevola) {
  const { insuredDetails, proposerDetails } = record;
  const childCount = countChildren(
    insuredDetails.map((insured) => insured.insuredRelationshipWithProposer),
  );
  // Undefined if nobody is insured; plan and benefit are then undefined, too.
  const firstInsured = insuredDetails.at(0);
  return {
    ...CONSTANT_REQUEST_FIELDS,
    ...record,
    processType: 'calculatePremium',
    autoRenewal: 'Yes',
    noOfPersons: insuredDetails.length,
    noOfAdults: insuredDetails.length - childCount,
    noOfChilds: childCount,
    planType: firstInsured?.planType,
    dailyBenefit: firstInsured?.dailyBenefit,
    checkerId: proposerDetails.checkerId,
    insuredDetails: insuredDetails.map((insured) => ({
      ...insured,
      ...createAccidentCoverFields(insured),
      isChecked: true,
    })),
    proposerDetails: {
      emailId: proposerDetails.email,
      ...proposerDetails,
      // The back end expects the result of the KYC check in `validatePan`, not whether a PAN was entered.
      ...(proposerDetails.validatePan && {
        validatePan: toYesNoByExactText(record.eKYCVerified),
      }),
    },
  };
}
