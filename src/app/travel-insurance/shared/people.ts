import { Own, Person } from '../../common/record/product-people';
import { isSelf, own } from '../../common/record/who';

/**
 * With what is asked anew once somebody else buys: `all` that is told of a buyer, and what the `travellers` are to them. It
 * stands last, as whoever travels may become the buyer.
 */
export function withBuyersOwn(
  people: readonly Person[],
  travellers: readonly { relationshipWithProposer?: string }[],
  ...all: readonly Own[]
): Person[] {
  const related = travellers.map((one) => {
    const isSelf = one.relationshipWithProposer === 'Self';
    return own(isSelf ? {} : one, {}, 'relationshipWithProposer');
  });
  return people.map((one) =>
    isSelf(one) ? { ...one, own: [...one.own, ...all, ...related] } : one,
  );
}
