/*
 * Sells a building policy through all the screens, starting at the sign-in instead of a saved
 * quote. It runs once for an agent and once for a call centre user. The steps follow the order of
 * the forms, and the proposal at the end has to carry the agent number of whoever signed in.
 */
import { HEMAVARA } from './products';
import { fill, press } from './support/entries';
import { signIn } from './support/page';
import { ADDRESS, ARVIND, CONTACT, MOHAN } from './support/people';
import { agree, pay } from './support/sale';
import { expect, test } from './support/test';

test.use({ product: HEMAVARA });

for (const [seller, agentId] of [
  ['agent', 'VM318204'],
  ['callcentre', 'MF104477'],
]) {
  test(`user "${seller}" insures a building, from the first form to the thank-you page`, async ({
    page,
    sale,
  }) => {
    await signIn(page, seller);
    await page.getByRole('link', { name: 'Hemavara Building' }).click();
    await fill(page, { 'The building': true });
    await press(page, 'Continue');
    await fill(page, {
      'Built-up area': '1000',
      'Building cost': '2500',
      'How many years old is the building?': '0-10',
    });
    await press(page, 'See the price');
    await press(page, 'Continue');

    // Keys after the spread win over equal keys in `ADDRESS`.
    await fill(page, { ...ADDRESS, Area: 'Kothrud', City: 'Pune' });
    await press(page, 'Continue');
    await fill(page, {
      Proposer: { ...ARVIND, ...CONTACT },
      PAN: 'ABCPM4321K',
      Nominee: { ...MOHAN, Occupation: 'Teacher' },
    });
    await press(page, 'Continue');

    await agree(page);
    await pay(page);
    await expect(page.getByText("Arvind's home is covered")).toBeVisible();
    // The list has one entry, so a second proposal would fail too.
    expect(await sale.sent('GProposal')).toMatchObject([{ auth: { agentId } }]);
  });
}
