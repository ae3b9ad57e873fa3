import { Person } from '../../common/record/product-people';
import { own, ownBut, withBuyer } from '../../common/record/who';
import { HealthPolicyRecord, InsuredDetailsData, newProposer } from './health.model';

type Told = Pick<HealthPolicyRecord, 'cKYCNumber' | 'insuredDetailsData' | 'proposerDetailsData'>;

/** What is told of the family, or follows from an age, and stands with a person. */
const OF_FAMILY = [
  ...['isChecked', 'insuredType', 'visiblehealthCover', 'isInsuredOptingForPortability'],
  ...['otherInsurancePolicyDetails', 'portingDetails'],
] as (keyof InsuredDetailsData)[];

export function healthPeople(newMember: (relation: string) => InsuredDetailsData) {
  return (record: Told): Person[] => {
    const { insuredDetailsData: members, proposerDetailsData: proposer } = record;
    return withBuyer(
      members.map((one) => ({
        ...one,
        own: [ownBut(one, newMember(one.relationshipWithProposer), ...NAMES, ...OF_FAMILY)],
      })),
      proposer,
      own(
        proposer,
        newProposer(),
        ...(['gender', 'occupation', 'mobileNumber', 'emailId', 'proposerAadharNumber'] as const),
        ...(['panNumber', 'validatePan', 'form60', 'form49', 'uploadForm', 'fileName'] as const),
      ),
      own(record, {}, 'cKYCNumber'),
    );
  };
}

const NAMES = [
  'relationshipWithProposer',
  'firstName',
  'lastName',
  'dateOfBirth',
] as const satisfies readonly (keyof InsuredDetailsData)[];
