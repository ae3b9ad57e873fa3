import { Product } from '../product/product';
import { formAddresses } from '../product/screen-addresses';
import { nomineesIn } from './nominees';
import { nameOf, personKey } from './people';

/** Somebody stands in a record for two people who can't be one. */
export interface DuplicatePerson {
  text: string;
  /** Of the form in which it can be mended. */
  address: string;
}

export function findDuplicatePeople<R>(product: Product<R>, record: R): DuplicatePerson[] {
  if (!product.people) return [];
  const { insuredScreen, nominees, root } = product;
  const people = product.people(record);
  const last = formAddresses(product).at(-1)!;
  // With another birth date, a name can be changed that the KYC register has found.
  const wayOut = product.kyc?.target.isVerified(record)
    ? 'and change the date of birth first'
    : 'and their details';
  const ofInsured = insuredScreen ? `${root}/${insuredScreen}` : last;

  const twice = people.flatMap((one, at): DuplicatePerson[] => {
    const other = people
      .slice(at + 1)
      .find((other) => personKey(one) && personKey(one) === personKey(other));
    if (!other) return [];
    const relation = one.relationshipWithProposer;
    const asWhom = `${nameOf(one)} is insured as ${relation}`;
    return other.isNotInsured
      ? [{ text: `${asWhom}. Enter who is buying, ${wayOut}`, address: last }]
      : [{ text: `${nameOf(one)} is entered for two people`, address: ofInsured }];
  });

  const ownNominees = nomineesIn(product, record).flatMap(
    ({ of, ...nominee }): DuplicatePerson[] => {
      if (!of || !personKey(nominee) || personKey(nominee) !== personKey(of)) return [];
      const text = `${nameOf(of)} can't be their own nominee. Choose somebody else`;
      return [{ text, address: nominees?.isForEach ? ofInsured : last }];
    },
  );
  return [...twice, ...ownNominees];
}
