import { HealthPart } from './common/medical/medical.rules';
import { Insured } from './common/proposal/insured.rules';
import { Product } from './common/record/product';
import { DEVAZU_HEALTH } from './health-insurance/devazu/devazu-questions';
import { newDevazuInsured } from './health-insurance/devazu/devazu.model';
import { KinfoldModel, newKinfoldInsured } from './health-insurance/kinfold/kinfold.model';
import * as kinfold from './health-insurance/kinfold/kinfold.rules';
import * as inKinfold from './health-insurance/kinfold/people';
import { KINFOLD_HEALTH } from './health-insurance/kinfold/questions';
import { newNirvasaInsured, RootObject } from './health-insurance/nirvasa/nirvasa.model';
import * as nirvasa from './health-insurance/nirvasa/nirvasa.rules';
import * as inNirvasa from './health-insurance/nirvasa/questions';
import { derive } from './health-insurance/shared/derive';
import { missingScreen } from './health-insurance/shared/missing-screen';
import { enterPeople } from './health-insurance/shared/places';
import { BREVOLA, DEVAZU, KINFOLD, NIRVASA } from './products';
import { DevazuBrevola, newBrevolaInsured, peopleIn } from './sarvik/brevola.model';
import * as brevola from './sarvik/brevola.rules';

const ARVIND = { firstName: 'Arvind', dateOfBirth: '14/03/1978', gender: 'Male' };
const SUNITA = { firstName: 'Sunita', dateOfBirth: '02/11/1981', gender: 'Female' };
const RAMESH = { ...ARVIND, firstName: 'Ramesh', dateOfBirth: '05/07/1979' };

const TALL = { heightInFeet: 5, heightInInch: 9, height: 175, weight: 74 };
const SMALL = { heightInFeet: 5, heightInInch: 3, height: 160, weight: 58 };

const PAPERS = { panNumber: 'ABCPM4321K', validatePan: 'Yes', form60: 'No' };
const CONTACT = { mobileNumber: '9812044321', emailId: 'arvind@example.com' };
const HOME = { address1: '14 Lake View Road', pinCode: '411038' };

/** What a product calls what all of them have. `own`: the proposer, and the couple. */
interface Sale<R> {
  product: Product<R>;
  own: object;
  people(record: R): readonly Insured[];
  enter(record: R, people: readonly Insured[], opened: R): void;
  derive(record: R, before: R): void;
  missingScreen(record: R): string;
  health?: HealthPart<R>;
}

/** Back ends leave out what is empty. */
const asSaved = <R>(record: R) =>
  JSON.parse(JSON.stringify(record, (_, one: unknown) => (one === '' ? undefined : one))) as R;

/** The names of those who are ill, what is known of the proposer, and the screen that asks for more. */
const typingOver =
  <R extends object>(sale: Sale<R>) =>
  (...couple: (typeof ARVIND)[]) => {
    const { health, product } = sale;
    const before = { ...product.newRecord(), ...structuredClone(sale.own) };
    const isIll = (name: string) => ({ medicalQuestionOne: { yes: name === 'Arvind' } });
    const people =
      health?.people(before).map((one) => ({ ...one, answers: isIll(one.name) })) ?? [];
    health?.enterAnswers(before, people);
    const asthma = { nameOfIllness: 'Asthma' } as never;
    const ill = people.map((one) => ({ ...one, illnesses: one.name === 'Arvind' ? [asthma] : [] }));
    health?.enterIllnesses(before, ill);
    expect(sale.missingScreen(before)).toBe('');

    const press = (here: R) => {
      const record = structuredClone(here);
      const typed = [TALL, SMALL].map((measures, at) => ({ ...measures, ...couple[at] }));
      const people = sale.people(here).map((one, at) => ({ ...one, ...typed[at] }));
      sale.enter(record, people, before);
      sale.derive(record, here);
      return record;
    };
    const refused = press(before);
    const record = press(refused);
    expect(sale.people(record)).toEqual(sale.people(refused));
    const { firstName, pan } = product.customer(record);
    return {
      ill: health
        ?.people(record)
        .filter((one) => one.answers['medicalQuestionOne']?.yes && one.illnesses.length)
        .map(({ name }) => name),
      buyer: `${firstName} ${pan}`.trim(),
      asks: sale.missingScreen(record),
      asksLater: sale.missingScreen(asSaved(record)),
    };
  };

const inRow = (newMember: (relation: string) => object) => [
  { ...newMember('Self'), ...ARVIND, ...TALL },
  { ...newMember('Spouse'), ...SUNITA, ...SMALL },
];

it.each([
  [
    'Devazu',
    typingOver({
      product: DEVAZU,
      own: {
        insuredDetailsData: inRow(newDevazuInsured),
        proposerDetailsData: { ...ARVIND, ...PAPERS, ...CONTACT, ...HOME },
      },
      people: (record) => record.insuredDetailsData,
      enter: (record, people, { insuredDetailsData: before }) => {
        record.insuredDetailsData = enterPeople(people, before, newDevazuInsured);
      },
      derive,
      missingScreen: (record) => missingScreen(record, 'insurer-details', DEVAZU_HEALTH),
      health: DEVAZU_HEALTH,
    }),
  ],
  [
    'Kinfold',
    typingOver<KinfoldModel>({
      product: KINFOLD,
      own: {
        insuredDetails: inRow((relation) => newKinfoldInsured(relation).insuredInformation).map(
          ({ weight: weightInKgs, ...one }) => ({ insuredInformation: { ...one, weightInKgs } }),
        ),
        proposer: { mobile: CONTACT.mobileNumber, email: CONTACT.emailId },
        proposerInfo: { ...ARVIND, ...PAPERS },
        contactDetails: { addressOne: HOME.address1, pincode: HOME.pinCode, ...CONTACT },
      },
      people: inKinfold.peopleIn,
      enter: inKinfold.enterPeople,
      derive: kinfold.derive,
      missingScreen: kinfold.missingScreen,
      health: KINFOLD_HEALTH,
    }),
  ],
  [
    'Nirvasa',
    typingOver<RootObject>({
      product: NIRVASA,
      own: {
        insuredDetails: inRow(newNirvasaInsured),
        proposerDetails: { ...ARVIND, ...PAPERS, ...CONTACT, ...HOME },
      },
      people: (record) => record.insuredDetails,
      enter: nirvasa.enterPeople,
      derive: nirvasa.derive,
      missingScreen: (record) => inNirvasa.missingScreen(record, false),
      health: inNirvasa.NIRVASA_HEALTH,
    }),
  ],
  [
    'Brevola',
    typingOver<DevazuBrevola>({
      product: BREVOLA,
      own: {
        insuredDetails: inRow(newBrevolaInsured),
        proposerDetails: { ...ARVIND, ...PAPERS, ...HOME, ...CONTACT, email: CONTACT.emailId },
      },
      people: peopleIn,
      enter: brevola.enterPeople,
      derive: brevola.derive,
      missingScreen: brevola.missingScreen,
    }),
  ],
])('%s: what belongs to a person goes with whoever changes places', (_, typeOver) => {
  const { asks, asksLater, ...unchanged } = typeOver(
    { ...ARVIND, dateOfBirth: '14/03/1977' },
    SUNITA,
  );
  expect(unchanged.buyer).toBe('Arvind ABCPM4321K');
  expect([asks, asksLater]).toEqual(['', '']);
  const swapped = typeOver(SUNITA, ARVIND);
  expect(swapped).toMatchObject({ ...unchanged, buyer: 'Sunita' });
  expect(swapped.asks).toMatch(/^proposer-?details$/);
  expect(swapped.asksLater).toBe(swapped.asks);
  const renewed = typeOver(RAMESH, SUNITA);
  expect(renewed.buyer).toBe('Ramesh');
  expect(renewed.asks).toMatch(unchanged.ill ? /^medical-questions$/ : /^proposerdetails$/);
});
