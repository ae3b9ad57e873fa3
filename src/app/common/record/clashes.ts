import { ownNomineesIn } from './nominees';
import { formsOf } from './place';
import { Product } from './product';
import { nameOf, whoIs } from './who';

/** Somebody stands in a record for two people who can't be one. */
export interface Clash {
  /** Whoever it is, the same two places clash. */
  places: string;
  text: string;
  /** Of the form in which it can be mended. */
  address: string;
  /** Both stand in that form, which was filled in so. */
  areInsured?: boolean;
}

export function clashesIn<R>(product: Product<R>, record: R): Clash[] {
  if (!product.people) return [];
  const { insuredScreen, nominees, root } = product;
  const people = product.people(record);
  const last = formsOf(product).at(-1)!;
  // With another birth date, a name can be changed that the KYC register has found.
  const wayOut = product.kyc?.target.isVerified(record)
    ? 'the birth date first'
    : 'and their details';
  const ofInsured = insuredScreen ? `${root}/${insuredScreen}` : last;

  const twice = people.flatMap((one, at): Clash[] => {
    const other = people.slice(at + 1).find((other) => whoIs(one) && whoIs(one) === whoIs(other));
    if (!other) return [];
    const relation = one.relationshipWithProposer;
    const places = `${relation} ${other.relationshipWithProposer}`;
    const text = other.onlyBuys
      ? `${nameOf(one)} is insured as ${relation}. Enter who is buying, ${wayOut}`
      : `${nameOf(one)} stands here for two people`;
    const areInsured = !other.onlyBuys;
    return [{ places, text, areInsured, address: areInsured ? ofInsured : last }];
  });

  const ownNominees = ownNomineesIn(product, record).flatMap((one): Clash[] => {
    if (!one) return [];
    const places = `nominee ${one.relationshipWithProposer}`;
    const text = `${nameOf(one)} can't be their own nominee. Name somebody else`;
    return [{ places, text, address: nominees?.isForEach ? ofInsured : last }];
  });
  return [...twice, ...ownNominees];
}
