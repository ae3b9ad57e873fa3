/*
 * Tests the rules that pick the next screen, change the borrower, summarise health answers and
 * complete saved quotes. The records start from the product's own new record, onto which small
 * fixtures are laid; these build on each other, from a birth date to a name and nominee to an
 * illness. Only the seller is a stub, so the shared accident and medical rules run for real.
 */
import { QUESTIONS } from '../../environments/insurer/accident';
import { SellerService } from '../common/session/seller.service';
import { REPAYO_HEALTH } from './questions';
import { REPAYO_SALE_SETTINGS } from './repayo-sale';
import { Borrower, Repayo } from './repayo.model';
import { REPAYO } from './repayo.product';
import {
  addOmittedBankAndHealthDetails,
  applyBorrowerEntries,
  findFirstIncompleteScreen,
} from './repayo.rules';

/**
 * The stub offers nothing but the flags; rules that call another method of the service would fail
 * here.
 */
const seller = (enablerozuvuPolicy: boolean) =>
  ({ getSellerFlags: () => ({ enablerozuvuPolicy }) }) as unknown as SellerService;

const BORN = { dateOfBirth: '14/03/1978' };
/**
 * A dot is enough to count as a nominee: it is the only difference between the second and third
 * rows of the first table, which expect different screens.
 */
const NAMED = { ...BORN, firstName: 'Arvind', nomineeLastName: '.' };
/**
 * Answers "Yes" but lists no illness, the state in which details are still owed.
 */
const ILL = { ...NAMED, medicalDetails: { medicalQuestionTwo: 'Yes' } } as Borrower;
const illnesses = (nameOfIllness: string) =>
  ({ addtionalMedicalInfo: { additionMedicalQuestionInfo: [{ nameOfIllness }] } }) as Borrower;
const SPOUSE = { relationshipWithProposer: 'Spouse', firstName: 'Sunita' } as Borrower;
/**
 * One address line is enough to make the proposal count as finished.
 */
const HOME = { proposerDetails: { address1: '14 Lake View Road' } };

function recordOf(borrower: Partial<Borrower>, more: Partial<Repayo> = {}): Repayo {
  const record = REPAYO.newRecord();
  // Both merges are shallow. The borrower's fields are laid over the first insured person, while a
  // nested object in the second argument, such as the proposer's details, replaces the whole one
  // in the record.
  Object.assign(record.insuredDetails[0], borrower);
  return Object.assign(record, more);
}

// The rows give a title, the borrower, other record fields and the expected screen. With an
// address, a missing illness list is accepted, but a listed illness without a name still leads
// back to its screen.
it.each([
  ['with only a price', BORN, {}, 'insurer-details'],
  ['with only a price and a name', { ...BORN, firstName: 'Arvind' }, {}, 'insurer-details'],
  ['with a nominee', NAMED, {}, 'proposer-details'],
  ['with an unnamed illness', { ...ILL, ...illnesses('') }, HOME, 'additional-medical'],
  ['without the illness after a "Yes"', ILL, {}, 'additional-medical'],
  ['that is finished, but omits the illness', ILL, HOME, ''],
  ['that is complete', NAMED, HOME, ''],
] as const)('finds the first incomplete screen of a quote %s', (_, borrower, more, screen) => {
  expect(
    findFirstIncompleteScreen(recordOf(borrower, more as Partial<Repayo>), seller(false)),
  ).toBe(screen);
});

it("asks for the bank's relationship manager first, unless the proposal is finished", () => {
  // There is no row for the account number, which is optional and must not hold up the quote.
  const rows = ['RM Name', 'RM Location'].map((propertyName) => ({
    propertyName,
    propertyValue: 'Pune',
  }));
  const unnamed = recordOf(NAMED);
  expect(findFirstIncompleteScreen(unnamed, seller(true))).toBe('policy-selection');
  const bankinfo = { bankDetails: rows };
  expect(findFirstIncompleteScreen({ ...unnamed, bankinfo }, seller(true))).toBe(
    'proposer-details',
  );
  // With an address the manager is no longer asked for, although the flag is on and the record
  // names none.
  expect(findFirstIncompleteScreen(recordOf(NAMED, HOME as Partial<Repayo>), seller(true))).toBe(
    '',
  );
});

it('changes the borrower of a saved quote, and keeps other people on it', () => {
  const record = recordOf({ ...NAMED, sumInsured: 300000, occupationDesc: 'Sells kites' });
  record.insuredDetails.push(SPOUSE);
  const entries = { dateOfBirth: '15/03/1978', gender: 'Male', occupation: 'Teacher' };
  // The occupation is now Teacher, so the old description has to be emptied even though the form
  // still sends it. The sum goes from 300000 to 200000 for the borrower, and the spouse, who had
  // no sum, gets none.
  applyBorrowerEntries(record, { ...entries, sumInsured: '200000', occupationDesc: 'Sells kites' });
  expect(record.insuredDetails).toEqual([
    expect.objectContaining({ ...NAMED, ...entries, sumInsured: 200000, occupationDesc: '' }),
    SPOUSE,
  ]);
  const { gender, occupation } = entries;
  // The request repeats the borrower's gender and occupation under the proposer, although the test
  // sets them only on the insured person.
  expect(REPAYO.requestBody!(record)).toMatchObject({
    proposerDetails: { gender, occupation, otherDescP: '' },
  });
});

it('shows only the health answers that are known, for example to a customer with a link', () => {
  const shown = (medicalDetails: Borrower['medicalDetails'], more: Partial<Borrower> = {}) => {
    const record = recordOf({ ...NAMED, ...more, medicalDetails }, HOME as Partial<Repayo>);
    return REPAYO_SALE_SETTINGS.summarySections(record).flatMap(({ answers = [] }) => answers);
  };
  const { medicalQuestionTwo, medicalQuestionThree } = QUESTIONS;
  // A "Yes" names the borrower and a "No" names nobody. The first and fourth questions have no
  // answer and are left out.
  expect(shown({ medicalQuestionTwo: 'Yes', medicalQuestionThree: 'No' })).toEqual([
    { ask: medicalQuestionTwo.ask, who: 'Arvind' },
    { ask: medicalQuestionThree.ask, who: '' },
  ]);
  expect(shown({})).toEqual([]);
  // Without a nominee, the address alone shows that the health form was completed.
  expect(shown({ medicalQuestionTwo: 'No' }, { nomineeLastName: undefined })).toHaveLength(1);
});

it('removes all illnesses with the last "Yes"', () => {
  const told = illnesses('Dengue');
  const record = recordOf({ ...ILL, ...told });
  // The spouse has the illness as well, so the test also covers people other than the one who is
  // asked.
  record.insuredDetails.push({ ...SPOUSE, ...told });
  const people = REPAYO_HEALTH.people(record);
  REPAYO_HEALTH.applyIllnesses(
    record,
    people.map((one) => ({ ...one, illnesses: [] })),
  );
  expect(JSON.stringify(record)).not.toContain('Dengue');
});

// The rows give a title, what the saved quote contains, the expected second answer and the
// expected name of the first illness. Saved values win over earlier ones, and only gaps are
// filled.
it.each([
  ['none of them', {}, 'Yes', 'Dengue'],
  ['no answers', { medicalDetails: {} }, 'Yes', 'Dengue'],
  ['only one answer', { medicalDetails: { medicalQuestionOne: 'No' } }, 'Yes', 'Dengue'],
  ['only the answers', { medicalDetails: ILL.medicalDetails }, 'Yes', 'Dengue'],
  ['no list of illnesses', { addtionalMedicalInfo: {} }, 'Yes', 'Dengue'],
  ['another illness', illnesses('Typhoid'), 'Yes', 'Typhoid'],
  [
    'an illness without a name',
    { addtionalMedicalInfo: { additionMedicalQuestionInfo: [{}] } },
    'Yes',
    '',
  ],
  ['no "Yes"', { medicalDetails: { medicalQuestionTwo: 'No' } }, 'No', undefined],
])(
  "completes the borrower's health details if a saved quote has %s",
  (_, told, answer, illness) => {
    const record = recordOf({ ...NAMED, ...told } as Borrower);
    // The last argument holds the insured people as they were before, here with a "Yes" and
    // Dengue.
    addOmittedBankAndHealthDetails(record, seller(false), [{ ...ILL, ...illnesses('Dengue') }]);
    const [{ addtionalMedicalInfo: info, medicalDetails }] = record.insuredDetails;
    expect(medicalDetails?.medicalQuestionTwo).toBe(answer);
    expect(info?.additionMedicalQuestionInfo?.[0].nameOfIllness).toBe(illness);
  },
);
