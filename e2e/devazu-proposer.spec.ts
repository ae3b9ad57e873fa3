/*
 * Takes the proposer step of a Devazu sale through the browser: with a PAN, with a Form 60, and
 * with a search by CKYC number. Each test first creates a quote in the state 'medical' and opens
 * the screen with it. The first two reach the policy summary and then look up the save requests by
 * quote number, so both the screen and the data sent are checked. The third stays on the screen
 * with a message.
 */
import { DEVAZU } from './products';
import { attach, fill, press, section } from './support/entries';
import { expectAccessible } from './support/page';
import { ADDRESS } from './support/people';
import { message } from './support/sale';
import { expect, test } from './support/test';

const SUMMARY = /\/health-insurance\/devazu\/policy-summary$/;
const SAVE = 'SaveProposerAndInsuredDetails';

test.use({ product: DEVAZU });

test('saves a proposer whose PAN has no KYC record, with a nominee from the family', async ({
  page,
  sale,
}) => {
  const quote = await sale.quote('medical');
  await sale.open('proposer-details', quote);
  const proposer = section(page, 'Proposer');
  const nominee = section(page, 'Nominee');
  const pan = page.getByRole('textbox', { name: 'PAN' });

  await expect(proposer.getByLabel('First name')).toHaveValue('Arvind');
  await expect(proposer.getByRole('textbox', { name: 'Date of birth' })).toHaveValue('14/03/1978');
  await press(page, 'Continue');
  await expect(message(page)).toContainText('Nominee: relationship to the proposer');
  await expect(section(page, 'Tax details')).toContainText(
    'Please Enter Pan or Upload Form 60 To proceed Further',
  );
  await expectAccessible(page);

  // Choosing a relative fills in that person's name from the family. Isha is too young to be a
  // nominee, and the switch to Spouse must replace her name.
  await fill(nominee, { 'Relationship to the proposer': 'Daughter' });
  await expect(nominee.getByLabel('First name')).toHaveValue('Isha');
  await expect(nominee).toContainText('must be at least 18 years old');
  await fill(nominee, { 'Relationship to the proposer': 'Spouse' });
  await expect(nominee.getByLabel('First name')).toHaveValue('Sunita');
  await fill(page, { Address: ADDRESS, PAN: 'nocpm4321k' });

  // Leaves without saving through Continue. The entries must survive the way back, a fresh load of
  // the page and a reload; the PAN typed in small letters returns in capitals.
  await press(page, 'Back');
  await expect(page).toHaveURL(/medical-questions$/);
  await page.goto(sale.at('proposer-details'));
  await expect(pan).toHaveValue('NOCPM4321K');
  await page.reload();
  await expect(nominee.getByLabel('First name')).toHaveValue('Sunita');

  await sale.fail(SAVE, { how: 'status 500' });
  await press(page, 'Continue');
  await expect(message(page)).toContainText('has a problem');
  await press(page, 'Continue');
  await expect(page).toHaveURL(SUMMARY);
  await expect(message(page)).toContainText('Kyc Verification Failed');

  const sent = await sale.sent(SAVE, quote.quoteId);
  expect(sent).toHaveLength(3); // refused, saved, and again with the result of the KYC check
  // Index 1 is the save that got through after the refusal. The nominee's surname and address were
  // never typed into that section, so they must have been taken over from the family and the
  // proposer.
  expect(sent[1]).toMatchObject({
    process: 'CalculatePremiumProposerAndInsured',
    proposerDetailsData: {
      panNumber: 'NOCPM4321K',
      validatePan: 'Yes',
      form60: 'No',
      city: 'Pune',
      nomineeRelationship: 'SPOUSE',
      nomineeLastName: 'Mehta',
      nomineeAddress1: '14 Lake View Road',
      nomineeState: 'Maharashtra',
    },
  });
});

test('saves a proposer with a Form 60, whose name comes from the KYC register', async ({
  page,
  sale,
}) => {
  const quote = await sale.quote('medical');
  const { insuredDetailsData } = quote.record as { insuredDetailsData: object[] };
  // Changed in place before sale.open() receives the quote. With a father as the first insured
  // person, the proposer's name starts empty, where the test above finds 'Arvind'.
  Object.assign(insuredDetailsData[0], { relationshipWithProposer: 'Father' });
  await sale.open('proposer-details', quote);
  const proposer = section(page, 'Proposer');
  const address = section(page, 'Address');
  const papers = section(page, 'Tax details');

  await expect(proposer.getByLabel('First name')).toHaveValue('');
  await fill(proposer, {
    'First name': 'Rohan',
    'Date of birth': '21/06/2001',
    Gender: 'Male',
    Occupation: 'Engineer',
  });
  await fill(address, { ...ADDRESS, City: 'Nagpur' });

  await fill(papers, { 'Form 60': true });
  // The limit is 2 * 1024 * 1024 = 2,097,152 bytes: one byte more is refused, exactly that size is
  // accepted, here with an extension in capitals.
  await attach(page, 'Signed Form 60', 'long.pdf', 2 * 1024 * 1024 + 1);
  await expect(papers).toContainText('up to 2 MB');
  await attach(page, 'Signed Form 60', 'SCAN.PDF', 2 * 1024 * 1024);
  await expect(papers).toContainText('SCAN.PDF');

  // The nominee has an address of his own: the request below must carry Goa for him, while the
  // proposer in Nagpur keeps Maharashtra.
  await fill(section(page, 'Nominee'), {
    'Relationship to the proposer': 'Uncle',
    'First name': 'Mohan',
    'Date of birth': '01/01/1960',
    Gender: 'Male',
    'Lives at the same address': false,
    ...ADDRESS,
    City: 'Panaji',
  });

  await press(page, 'Add Aadhaar or CKYC number');
  await expect(proposer.getByLabel('Aadhaar number')).toBeFocused();
  await fill(page, { 'CKYC number': '50012345678901' });
  // Enter runs the search. The register's name then replaces the 'Rohan' typed above and can't be
  // edited any more.
  await page.getByLabel('CKYC number').press('Enter');
  await expect(proposer).toContainText('Name verified in the KYC register');
  await expect(proposer.getByLabel('First name')).toHaveValue('Arvind'); // the name in the KYC register
  await expect(proposer.getByLabel('First name')).not.toBeEditable();
  await page.reload();
  await expect(papers).toContainText('SCAN.PDF');
  await press(page, 'Continue');
  await expect(page).toHaveURL(SUMMARY);

  // Further requests would land in more, so the empty list proves that this sale was saved once.
  const [sent, ...more] = await sale.sent(SAVE, quote.quoteId);
  expect(more).toEqual([]);
  expect(sent).toMatchObject({
    eKYCVerified: 'Yes',
    proposerDetailsData: {
      firstName: 'Arvind',
      state: 'Maharashtra',
      form60: 'Yes',
      fileName: 'SCAN.PDF',
      nomineeCity: 'Panaji',
      nomineeState: 'Goa',
    },
  });
});

test('still asks for the Form 60 after a search by CKYC number', async ({ page, sale }) => {
  await sale.open('proposer-details', await sale.quote('medical'));
  const papers = section(page, 'Tax details');
  // No file is attached in this test. The verified name must not count as a substitute for the
  // signed form, so Continue ends in a message.
  await fill(papers, { 'Form 60': true });
  await press(page, 'Add Aadhaar or CKYC number');
  await fill(page, { 'CKYC number': '50012345678901' });
  await page.getByLabel('CKYC number').press('Enter');
  await expect(section(page, 'Proposer')).toContainText('Name verified in the KYC register');
  await page.reload();
  await expect(papers.getByRole('radio', { name: 'Form 60' })).toBeChecked();
  await press(page, 'Continue');
  await expect(message(page)).toContainText('Signed Form 60');
});
