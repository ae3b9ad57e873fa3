import { Own, Person } from '../../common/record/product-people';
import { own, ownBut, withBuyer } from '../../common/record/who';
import {
  AccidentInsured,
  AccidentProposer,
  AccidentRecord,
  newPerson,
  newProposer,
} from './accident.model';
import { IncomeProof } from './plan.model';

type Insured = AccidentInsured & IncomeProof;

/** Names, what the family or the insurer has settled for somebody, and the nominee, who is one person. */
const STAYS: readonly (keyof Insured)[] = [
  ...(['relationshipWithProposer', 'firstName', 'lastName', 'dateOfBirth'] as const),
  ...(['insuredType', 'sumInsured', 'deathCoverLimit', 'nomineeRelationship'] as const),
  ...(['nomineeFirstName', 'nomineeLastName', 'nomineeDateOfBirth', 'nomineeGender'] as const),
];

/** Somebody else's file may have the same name. */
const PROOF: readonly (keyof Insured)[] = [
  ...(['uploadIncomeProof', 'incomeProofFileName', 'disableUploadSubmit'] as const),
];

const STAYS_OF_BUYER: readonly (keyof AccidentProposer)[] = [
  ...(['firstName', 'lastName', 'dateOfBirth', 'tpaName'] as const),
  ...(['address1', 'address2', 'address3', 'address4', 'city', 'state', 'pinCode'] as const),
];

/** `insured`: also who is left out of the price. `ofBuyer`: what a product asks of the proposer besides. */
export function accidentPeople(
  record: AccidentRecord,
  insured: readonly Insured[],
  ofBuyer: readonly Own[],
  newOne: (relation: string) => Insured = newPerson,
): Person[] {
  const { proposerDetails: proposer } = record;
  return withBuyer(
    insured.map((one) => ({
      ...one,
      own: [
        ownBut(one, newOne(one.relationshipWithProposer), ...STAYS, ...PROOF),
        { part: one, none: {}, names: [PROOF] },
      ],
    })),
    proposer,
    ownBut(proposer, newProposer(), ...STAYS_OF_BUYER),
    own(record, {}, 'cKYCNumber'),
    ...ofBuyer,
  );
}
