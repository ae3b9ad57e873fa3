import { QUESTIONS } from '../../environments/insurer/accident';
import { SellerService } from '../common/session/seller.service';
import { REPAYO_HEALTH } from './questions';
import { REPAYO_SALE_SETTINGS } from './repayo-sale';
import { Borrower, Repayo } from './repayo.model';
import { REPAYO } from './repayo.product';
import { applyBorrower, completeSavedQuote, firstIncompleteScreen } from './repayo.rules';

const seller = (enablerozuvuPolicy: boolean) =>
  ({ flags: () => ({ enablerozuvuPolicy }) }) as unknown as SellerService;

const BORN = { dateOfBirth: '14/03/1978' };
const NAMED = { ...BORN, firstName: 'Arvind', nomineeLastName: '.' };
const ILL = { ...NAMED, medicalDetails: { medicalQuestionTwo: 'Yes' } } as Borrower;
const illnesses = (nameOfIllness: string) =>
  ({ addtionalMedicalInfo: { additionMedicalQuestionInfo: [{ nameOfIllness }] } }) as Borrower;
const SPOUSE = { relationshipWithProposer: 'Spouse', firstName: 'Sunita' } as Borrower;
const HOME = { proposerDetails: { address1: '14 Lake View Road' } };

function recordOf(borrower: Partial<Borrower>, more: Partial<Repayo> = {}): Repayo {
  const record = REPAYO.newRecord();
  Object.assign(record.insuredDetails[0], borrower);
  return Object.assign(record, more);
}

it.each([
  ['only priced', BORN, {}, 'insurer-details'],
  ['named when the quote was shared', { ...BORN, firstName: 'Arvind' }, {}, 'insurer-details'],
  ['with a nominee', NAMED, {}, 'proposer-details'],
  ['ill, of what is still to be told', { ...ILL, ...illnesses('') }, HOME, 'additional-medical'],
  ['ill, of what nobody has told yet', ILL, {}, 'additional-medical'],
  ['ill, of what was told elsewhere', ILL, HOME, ''],
  ['complete', NAMED, HOME, ''],
] as const)(
  'a quote that is %s goes on where something is missing',
  (_, borrower, more, screen) => {
    expect(firstIncompleteScreen(recordOf(borrower, more as Partial<Repayo>), seller(false))).toBe(
      screen,
    );
  },
);

it('asks the bank for its manager first, unless the proposal is finished', () => {
  const rows = ['RM Name', 'RM Location'].map((propertyName) => ({
    propertyName,
    propertyValue: 'Pune',
  }));
  const unnamed = recordOf(NAMED);
  expect(firstIncompleteScreen(unnamed, seller(true))).toBe('policy-selection');
  const bankinfo = { bankDetails: rows };
  expect(firstIncompleteScreen({ ...unnamed, bankinfo }, seller(true))).toBe('proposer-details');
  expect(firstIncompleteScreen(recordOf(NAMED, HOME as Partial<Repayo>), seller(true))).toBe('');
});

it('changes the borrower of a saved quote, and keeps whoever else is on it', () => {
  const record = recordOf({ ...NAMED, sumInsured: 300000, occupationDesc: 'Sells kites' });
  record.insuredDetails.push(SPOUSE);
  const entries = { dateOfBirth: '15/03/1978', gender: 'Male', occupation: 'Teacher' };
  applyBorrower(record, { ...entries, sumInsured: '200000', occupationDesc: 'Sells kites' });
  expect(record.insuredDetails).toEqual([
    expect.objectContaining({ ...NAMED, ...entries, sumInsured: 200000, occupationDesc: '' }),
    SPOUSE,
  ]);
  const { gender, occupation } = entries;
  expect(REPAYO.requestBody!(record)).toMatchObject({
    proposerDetails: { gender, occupation, otherDescP: '' },
  });
});

it('shows only the answers that are told: whoever opens a link knows no others', () => {
  const shown = (medicalDetails: Borrower['medicalDetails'], more: Partial<Borrower> = {}) => {
    const record = recordOf({ ...NAMED, ...more, medicalDetails }, HOME as Partial<Repayo>);
    return REPAYO_SALE_SETTINGS.summarySections(record).flatMap(({ answers = [] }) => answers);
  };
  const { medicalQuestionTwo, medicalQuestionThree } = QUESTIONS;
  expect(shown({ medicalQuestionTwo: 'Yes', medicalQuestionThree: 'No' })).toEqual([
    { ask: medicalQuestionTwo.ask, who: 'Arvind' },
    { ask: medicalQuestionThree.ask, who: '' },
  ]);
  expect(shown({})).toEqual([]);
  expect(shown({ medicalQuestionTwo: 'No' }, { nomineeLastName: undefined })).toHaveLength(1);
});

it('takes all illnesses back with the last "Yes"', () => {
  const told = illnesses('Dengue');
  const record = recordOf({ ...ILL, ...told });
  record.insuredDetails.push({ ...SPOUSE, ...told });
  const people = REPAYO_HEALTH.people(record);
  REPAYO_HEALTH.applyIllnesses(
    record,
    people.map((one) => ({ ...one, illnesses: [] })),
  );
  expect(JSON.stringify(record)).not.toContain('Dengue');
});

it.each([
  ['nothing', {}, 'Yes', 'Dengue'],
  ['no answer', { medicalDetails: {} }, 'Yes', 'Dengue'],
  ['one answer of them', { medicalDetails: { medicalQuestionOne: 'No' } }, 'Yes', 'Dengue'],
  ['only the answers', { medicalDetails: ILL.medicalDetails }, 'Yes', 'Dengue'],
  ['a list without entries', { addtionalMedicalInfo: {} }, 'Yes', 'Dengue'],
  ['another illness', illnesses('Typhoid'), 'Yes', 'Typhoid'],
  [
    'one without a name yet',
    { addtionalMedicalInfo: { additionMedicalQuestionInfo: [{}] } },
    'Yes',
    '',
  ],
  ['that all is well', { medicalDetails: { medicalQuestionTwo: 'No' } }, 'No', undefined],
])('keeps what the borrower has told where a saved quote tells %s', (_, told, answer, illness) => {
  const record = recordOf({ ...NAMED, ...told } as Borrower);
  completeSavedQuote(record, seller(false), [{ ...ILL, ...illnesses('Dengue') }]);
  const [{ addtionalMedicalInfo: info, medicalDetails }] = record.insuredDetails;
  expect(medicalDetails?.medicalQuestionTwo).toBe(answer);
  expect(info?.additionMedicalQuestionInfo?.[0].nameOfIllness).toBe(illness);
});
