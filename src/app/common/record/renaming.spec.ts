/*
 * Checks who counts as the buyer once names were typed over others, and when a change found by the
 * register still reaches the opened record. The first product takes the list of people itself as
 * its record, so the cases stay short; the second derives one buyer from a sale that also has a
 * nominee.
 */
import { TestBed } from '@angular/core/testing';
import { Product } from './product';
import { Follow } from './product-nominees';
import { Party } from './product-people';
import { Renaming } from './renaming';

const PRODUCT = { people: (people: readonly Party[]) => people } as Product<readonly Party[]>;

/** "Self Arvind 1978" */
const people = (text: string) =>
  text.split(', ').map((one): Party => {
    const [relationshipWithProposer, firstName, dateOfBirth] = one.split(' ');
    return { relationshipWithProposer, firstName, dateOfBirth };
  });

it.each([
  ['another buyer', 'Self Vijay 1978, Son Ravi 2010, Son Dev 2012', true],
  ['sons who change places', 'Self Arvind 1978, Son Dev 2012, Son Ravi 2010', false],
  ['another buyer, whose sons change places', 'Self Vijay 1978, Son Dev 2012, Son Ravi 2010', true],
])('knows of %s whether somebody else buys', (_, now, isBuyer) => {
  // `Renaming` calls `inject` in a field, which throws outside an injection context.
  const renaming = TestBed.runInInjectionContext(() => new Renaming(PRODUCT));
  const before = people('Self Arvind 1978, Son Ravi 2010, Son Dev 2012');
  expect(renaming.others(people(now), before)).toMatchObject({ isBuyer });
});

it('follows the register also while somebody types another nominee', () => {
  interface Sale {
    name: string;
    nominee: string;
  }
  const product = {
    people: ({ name }: Sale) => people(`Self ${name} 1978`),
    nominees: { lead: ({ nominee }: Sale, follow: Follow) => void follow({ firstName: nominee }) },
  } as unknown as Product<Sale>;
  const renaming = TestBed.runInInjectionContext(() => new Renaming(product));
  const found = {
    was: { name: 'Raju', nominee: 'Usha' },
    is: { name: 'Venkata', nominee: 'Usha' },
  };
  // Only the people are compared: Raju is still Raju in the opened sale, so the change applies
  // although the nominee differs.
  expect(renaming.told(found, { name: 'Raju', nominee: '' }).name).toBe('Venkata');
});
