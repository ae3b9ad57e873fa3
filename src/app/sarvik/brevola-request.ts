import { toStrictYesNo } from '../common/backend/quote-flags';
import { countChildren } from '../common/people/family.rules';
import type { DevazuBrevola } from './brevola.model';
import { accidentFields } from './plans';

/** The back end wants these, and nobody ever changes them. */
const CONSTANT_FIELDS = {
  ProductSelected: '',
  declarationsReject: 'No',
  rejectComment: '',
  ruvivoDetails: {},
};

/** The record as it travels, with what follows from it: counts, copies and the accident cover. */
export function toRequest(record: DevazuBrevola) {
  const { insuredDetails, proposerDetails } = record;
  const childCount = countChildren(
    insuredDetails.map((insured) => insured.insuredRelationshipWithProposer),
  );
  const firstInsured = insuredDetails.at(0);
  return {
    ...CONSTANT_FIELDS,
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
      ...accidentFields(insured),
      isChecked: true,
    })),
    proposerDetails: {
      emailId: proposerDetails.email,
      ...proposerDetails,
      // It says that the register knows the PAN, not that there is one.
      ...(proposerDetails.validatePan && { validatePan: toStrictYesNo(record.eKYCVerified) }),
    },
  };
}
