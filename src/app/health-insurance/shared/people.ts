import { Own, Person } from '../../common/record/product-people';
import { own, ownBut, withBuyer } from '../../common/record/who';
import { HealthPolicyRecord, InsuredDetailsData, newProposer } from './health.model';

type Told = Pick<
  HealthPolicyRecord,
  | ('cKYCNumber' | 'insuredDetailsData' | 'isLoanApplicable' | 'proposerDetailsData')
  | ('existingInsurerData' | 'isPortablePolicy' | 'ruvivoDetails')
>;

/**
 * What is told of the family or of whoever buys, or follows from an age, and stands with a person. The wellness benefit is part
 * of the cover, and was chosen for its price.
 */
const OF_FAMILY = [
  ...['isChecked', 'insuredType', 'visiblehealthCover', 'otherInsurancePolicyDetails'],
  ...['healthAndWellnessCover', 'isHealthNWellnessBenefitCoverageSelected'],
] as (keyof InsuredDetailsData)[];

/** From which insurer the family moves here. Somebody alone has told of a policy of their own. */
const MOVES: readonly (keyof InsuredDetailsData)[] = [
  'isInsuredOptingForPortability',
  'portingDetails',
];
const NOT_MOVING: Partial<Told> = { existingInsurerData: [], isPortablePolicy: 'No' };

/** `ofBuyer`: what only this product asks whoever buys. */
export function healthPeople<R extends Told>(
  newMember: (relation: string) => R['insuredDetailsData'][number],
  ofBuyer: (record: R) => readonly Own[] = () => [],
) {
  return (record: R): Person[] => {
    const { insuredDetailsData: members, proposerDetailsData: proposer, ruvivoDetails } = record;
    const [first = {}, ...others] = members;
    const [moves, policy] = others.length
      ? [MOVES, []]
      : [[], ['existingInsurerData', 'isPortablePolicy'] as const];
    return withBuyer(
      members.map((one) => ({
        ...one,
        hasFixedRelation: true,
        own: [
          ownBut(one, newMember(one.relationshipWithProposer), ...NAMES, ...OF_FAMILY, ...moves),
          own<Told>(record, NOT_MOVING, ...policy),
        ],
      })),
      proposer,
      own(
        proposer,
        newProposer(),
        ...(['gender', 'occupation', 'mobileNumber', 'emailId', 'proposerAadharNumber'] as const),
        ...(['panNumber', 'validatePan', 'form60', 'form49', 'uploadForm', 'fileName'] as const),
      ),
      own<Told>(record, { isLoanApplicable: false }, 'cKYCNumber', 'isLoanApplicable'),
      own(ruvivoDetails ?? {}, {}, 'loanNumber', 'ruvivoCustomerId'),
      // By which policy the buyer is a customer already, and by which number an employee
      own<Partial<InsuredDetailsData>>(first, {}, 'otherInsurancePolicyDetails'),
      ...ofBuyer(record),
    );
  };
}

const NAMES = [
  'relationshipWithProposer',
  'firstName',
  'lastName',
  'dateOfBirth',
] as const satisfies readonly (keyof InsuredDetailsData)[];
