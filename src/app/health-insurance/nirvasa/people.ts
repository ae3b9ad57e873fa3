import { Person } from '../../common/record/product-people';
import { isSelf, own, ownBut, withBuyer } from '../../common/record/who';
import { newProposer } from '../shared/health.model';
import { newNirvasaInsured, NirvasaInsured, RootObject } from './nirvasa.model';

const OF_FAMILY: readonly (keyof NirvasaInsured)[] = [
  ...(['relationshipWithProposer', 'firstName', 'lastName', 'insuredType'] as const),
];

/**
 * Whoever is insured, with what only they could tell: also the birth date, as no form asks it beside the name. The proposer is
 * always insured, and the others' gender follows from theirs.
 */
export function everybodyIn(record: RootObject): Person[] {
  const { insuredDetails, proposerDetails } = record;
  return withBuyer(
    insuredDetails.map((one) => {
      const kept = isSelf(one) ? OF_FAMILY : [...OF_FAMILY, 'gender' as const];
      return {
        ...one,
        own: [ownBut(one, newNirvasaInsured(one.relationshipWithProposer), ...kept)],
      };
    }),
    proposerDetails,
    own(
      proposerDetails,
      newProposer(),
      ...(['occupation', 'mobileNumber', 'emailId', 'proposerAadharNumber'] as const),
      ...(['panNumber', 'validatePan', 'form60', 'form49', 'uploadForm', 'fileName'] as const),
    ),
    own(record, {}, 'cKYCNumber'),
  );
}
