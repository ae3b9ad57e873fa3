import { DEVAZU } from './products';
import { fill, press } from './support/entries';
import { openTile, signIn } from './support/page';
import { ADDRESS, ARVIND, CONTACT, MOHAN } from './support/people';
import { agree, bar, pay } from './support/sale';
import { expect, test } from './support/test';

test.use({ product: DEVAZU });

for (const [seller, agentId] of [
  ['agent', 'VM318204'],
  ['callcentre', 'MF104477'],
]) {
  test(`user "${seller}" sells a policy, from the first form to the thank-you page`, async ({
    page,
    sale,
  }) => {
    await signIn(page, seller);
    await openTile(page, 'Devazu Family health');
    await fill(page, {
      Self: true,
      "Eldest member's date of birth": ARVIND['Date of birth'],
      City: 'Pune',
      ...CONTACT,
    });
    await press(page, 'See prices');

    await fill(page, { 'Treatment abroad': true, '2 years': true });
    await expect(bar(page)).toContainText('2 years, taxes included');
    await press(page, 'Continue');

    await fill(page, { ...ARVIND, 'Height, feet': '5', Inches: '9', 'Weight, kg': '74' });
    await press(page, 'Continue');
    await expect(page.getByRole('heading', { name: 'Health questions' })).toBeVisible();
    await press(page, 'Continue');

    await fill(page, { Address: ADDRESS, PAN: 'ABCPM4321K', Nominee: MOHAN });
    await press(page, 'Continue');

    await agree(page);
    await pay(page);
    await expect(page.getByText('Arvind is covered')).toBeVisible();
    expect(await sale.sent('GProposal')).toMatchObject([{ authenticationData: { agentId } }]);
  });
}
