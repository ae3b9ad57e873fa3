import { Product } from '../product/product';
import { getFormAddresses } from '../product/screen-addresses';
import { findNominees } from './nominees';
import { createPersonKey, getPersonName } from './people';

/** The same person entered twice, for example as the proposer and as the insured father, or as their own nominee. */
export interface DuplicatePerson {
  errorMessage: string;
  /** The address of the form in which the user can correct the mistake. */
  address: string;
}

export function findDuplicatePeople<R>(product: Product<R>, record: R): DuplicatePerson[] {
  if (!product.people) return [];
  const { insuredScreen, nominees, root } = product;
  const people = product.people(record);
  const lastFormAddress = getFormAddresses(product).at(-1)!;
  // If the KYC register has filled in the name, the user can change the name only after changing the date of birth.
  const correctionHint = product.kyc?.target.isVerified(record)
    ? 'and change the date of birth first'
    : 'and their details';
  const insuredFormAddress = insuredScreen ? `${root}/${insuredScreen}` : lastFormAddress;

  const duplicates = people.flatMap((person, index): DuplicatePerson[] => {
    const duplicate = people
      .slice(index + 1)
      .find(
        (candidate) =>
          createPersonKey(person) && createPersonKey(person) === createPersonKey(candidate),
      );
    if (!duplicate) return [];
    const relation = person.relationshipWithProposer;
    const insuredText = `${getPersonName(person)} is insured as ${relation}`;
    return duplicate.isNotInsured
      ? [
          {
            errorMessage: `${insuredText}. Enter who is buying, ${correctionHint}`,
            address: lastFormAddress,
          },
        ]
      : [
          {
            errorMessage: `${getPersonName(person)} is entered for two people`,
            address: insuredFormAddress,
          },
        ];
  });

  const peopleNominatingThemselves = findNominees(product, record).flatMap(
    ({ nominator, ...nominee }): DuplicatePerson[] => {
      if (
        !nominator ||
        !createPersonKey(nominee) ||
        createPersonKey(nominee) !== createPersonKey(nominator)
      )
        return [];
      const errorMessage = `${getPersonName(nominator)} can't be their own nominee. Choose somebody else`;
      return [
        {
          errorMessage,
          address: nominees?.hasOnePerInsured ? insuredFormAddress : lastFormAddress,
        },
      ];
    },
  );
  return [...duplicates, ...peopleNominatingThemselves];
}
