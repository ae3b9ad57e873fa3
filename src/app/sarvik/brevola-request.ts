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
  const children = countChildren(insuredDetails.map((one) => one.insuredRelationshipWithProposer));
  const first = insuredDetails.at(0);
  return {
    ...CONSTANT_FIELDS,
    ...record,
    processType: 'calculatePremium',
    autoRenewal: 'Yes',
    noOfPersons: insuredDetails.length,
    noOfAdults: insuredDetails.length - children,
    noOfChilds: children,
    planType: first?.planType,
    dailyBenefit: first?.dailyBenefit,
    checkerId: proposerDetails.checkerId,
    insuredDetails: insuredDetails.map((one) => ({
      ...one,
      ...accidentFields(one),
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
