/*
 * Tests the page for the insured people through a small host screen, with a product whose record
 * names its fields differently from the form. A test first puts a quote into the session storage
 * and then opens the screen, because the sale is created together with the host component. It then
 * acts through the page, by typing names and pressing the button, and reads the result from the
 * page or from the stored quote. Opening a second screen in the same test, after storing other
 * people, shows which typed drafts find their person again.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { of } from 'rxjs';
import { acceptedOutcome } from '../backend/outcome';
import { QuoteFlags } from '../common.model';
import { MessageComponent } from '../look/message.component';
import { ADULT_AGE_LIMITS } from '../people/ages';
import { Product } from '../product/product';
import { CurrentSale } from '../record/current-sale';
import { InsuredFormComponent, InsuredFormSettings } from './insured-form.component';
import { Insured } from './insured.rules';

/** A quote with its own field names for people. */
type Quote = QuoteFlags & {
  people: { who: string; name: string; born?: string }[];
  price: number;
};

/**
 * The casts let this object list only some members, so any other member of `Product` is undefined
 * at run time. `steps` can stay empty because the settings below have no `getEldestBirthDate`.
 * With one that returns a date, the form component would read the first step and throw.
 */
const PRODUCT = {
  name: 'Quote',
  recordKey: 'quote',
  root: '/quote',
  summaryScreen: 'summary',
  steps: {},
  quoteId: () => 'Q1',
  premium: ({ price }) => price,
  termText: () => '',
} as Partial<Product<Quote>> as Product<Quote>;

@Component({
  selector: 'ui-people-screen',
  imports: [InsuredFormComponent, MessageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-insured-form [currentSale]="currentSale" [formSettings]="settings">
      @if (currentSale.value().price > 5; as isDear) {
        <ui-message top>Dear: {{ isDear }}</ui-message>
      }
    </ui-insured-form>
  `,
})
class PeopleScreenComponent {
  readonly currentSale = new CurrentSale(PRODUCT);
  readonly settings: InsuredFormSettings<Quote, { price: number }> = {
    askedFields: [],
    getAgeLimits: () => ADULT_AGE_LIMITS,
    // Translates the record's names into those of the form. A person without `born` gets an
    // undefined date of birth, which the cast to `Insured` hides from the type checker.
    getInsuredPeople: ({ people }) =>
      people.map(
        ({ who, name, born: dateOfBirth }) =>
          ({ relationshipWithProposer: who, firstName: name, dateOfBirth }) as Insured,
      ),
    // Matches people by position, so it depends on getting them in the order that
    // `getInsuredPeople` returned.
    applyInsuredPeople: (record, people) =>
      people.forEach(({ firstName }, at) => (record.people[at].name = firstName)),
    send: () => of(acceptedOutcome({ price: 9 })),
    applyReply: (record, { price }) => {
      record.price = price;
    },
  };
}

const person = (who: string) => ({ who, name: '' });

/**
 * The key must equal the product's `recordKey`, here and in `store`.
 */
const stored = () => JSON.parse(sessionStorage.getItem('quote')!) as Quote;
const store = (quote: Partial<Quote>) => sessionStorage.setItem('quote', JSON.stringify(quote));

/**
 * Each call creates a further component with its own `CurrentSale`. An earlier screen isn't
 * destroyed, so tests must query the screen that they mean.
 */
async function open(): Promise<ComponentFixture<PeopleScreenComponent>> {
  const screen = TestBed.createComponent(PeopleScreenComponent);
  await screen.whenStable();
  return screen;
}

/**
 * Returns one input for each person, in page order. Inputs in collapsed panels are included,
 * because the panels' content isn't rendered lazily.
 */
const firstNames = ({ nativeElement }: ComponentFixture<unknown>) => [
  ...(nativeElement as HTMLElement).querySelectorAll<HTMLInputElement>(
    '[data-label="First name"] input',
  ),
];

async function goOn(screen: ComponentFixture<unknown>): Promise<void> {
  (screen.nativeElement as HTMLElement).querySelector<HTMLElement>('.next')!.click();
  await screen.whenStable();
}

/**
 * Gives the names to the people by position. With fewer names than people, the later fields keep
 * their values.
 */
const type = (screen: ComponentFixture<unknown>, ...names: string[]) =>
  names.forEach((name, i) => {
    const field = firstNames(screen)[i];
    field.value = name;
    // Setting `value` from code fires no event, so without this one the form control would keep
    // its old text.
    field.dispatchEvent(new Event('input'));
  });

beforeEach(() => {
  // The panels call both methods after opening. An empty list of animations ends their wait after
  // one frame.
  Object.assign(Element.prototype, { getAnimations: () => [], scrollIntoView: () => undefined });
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
});

it('keeps the draft of each person while others are added and removed', async () => {
  store({ people: ['Self', 'Son', 'Daughter'].map(person), price: 5 });
  const screen = await open();
  type(screen, 'Arvind', 'Rohan', 'Anika');
  // The spouse takes the son's place in the list. If drafts were matched by position, the spouse
  // would get “Rohan”.
  store({ people: ['Self', 'Spouse', 'Daughter'].map(person), price: 5 });
  expect(firstNames(await open()).map(({ value }) => value)).toEqual(['Arvind', '', 'Anika']);
});

// The relation alone can't tell two sons apart. In the second case, a son without a birth date
// comes first, so “Rohan” has to move from position 0 to 1 and “Kabir” from 1 to 2.
it.each<[string, Quote['people'], string[]]>([
  ['the elder son leaves', [{ who: 'Son', name: '', born: '02/02/2014' }], ['Kabir']],
  [
    'an unnamed son is added before them',
    ['', '01/01/2012', '02/02/2014'].map((born) => ({ who: 'Son', name: '', born })),
    ['', 'Rohan', 'Kabir'],
  ],
])('finds the drafts of two sons by their birth dates when %s', async (_, people, names) => {
  const born = (date: string) => ({ who: 'Son', name: '', born: date });
  store({ people: [born('01/01/2012'), born('02/02/2014')], price: 5 });
  type(await open(), 'Rohan', 'Kabir');
  store({ people, price: 5 });
  expect(firstNames(await open()).map(({ value }) => value)).toEqual(names);
});

it('shows only the fields that the product asks for, and writes them into its record', async () => {
  store({ people: ['Self', 'Son'].map(person), price: 5 });
  const screen = await open();
  const page = screen.nativeElement as HTMLElement;
  const labels = [...page.querySelectorAll<HTMLElement>('[data-label]')].map(
    ({ dataset }) => dataset['label'],
  );
  // Compares sets, because both people have the same labels.
  expect(new Set(labels)).toEqual(new Set(['First name', 'Last name (optional)']));

  type(screen, 'Arvind', 'Rohan');
  await goOn(screen);
  expect(stored().people).toEqual([
    { who: 'Self', name: 'Arvind' },
    { who: 'Son', name: 'Rohan' },
  ]);
});

it('opens one person after another, and shows no errors of those who come later', async () => {
  store({ people: ['Self', 'Spouse', 'Son'].map(person), price: 5 });
  const screen = await open();
  const page = screen.nativeElement as HTMLElement;
  const shown = () => [
    ...[...page.querySelectorAll('.mat-expanded[data-of]')].map((one) =>
      one.getAttribute('data-of'),
    ),
    page.querySelectorAll('.wrong').length,
  ];
  const told = () => page.querySelector('main > ui-message')?.textContent;
  await goOn(screen);
  // All three first names are empty, but only the one in the open panel may count as wrong.
  expect(shown()).toEqual(['Self', 1]);
  expect(told()).toMatch(/Please correct 1 entry for Self.*Spouse comes next/);
  type(screen, 'Arvind');
  await screen.whenStable();
  expect(told()).toMatch(/^\s*Corrected.*Self: first name/);
  await goOn(screen);
  // Self is now complete, so the same button opens the spouse's panel instead of submitting,
  // without marking its empty field.
  expect(shown()).toEqual(['Spouse', 0]);
  expect(told()).toBeUndefined();
  // Leaving the field touches it but doesn't make the form dirty, so the next press still counts
  // as a second tap.
  firstNames(screen)[1].focus();
  firstNames(screen)[1].blur();
  await goOn(screen); // the second of two quick taps
  expect(shown()).toEqual(['Spouse', 0]);
  type(screen, 'Arvind', 'Sunita', 'Rohan');
  await goOn(screen);
  expect(stored().people.map(({ name }) => name)).toEqual(['Arvind', 'Sunita', 'Rohan']);
});

it('names the next incomplete person', async () => {
  store({ people: ['Self', 'Spouse', 'Son'].map(person), price: 5 });
  const screen = await open();
  const told = () =>
    (screen.nativeElement as HTMLElement).querySelector('ui-message p')?.textContent;
  await goOn(screen);
  // Each round types one more name. The message must follow the typing without another press of
  // the button.
  for (const [names, next] of [
    [['Arvind'], 'Spouse comes next'],
    [['Arvind', 'Sunita'], 'Son comes next'],
    [['Arvind', 'Sunita', 'Rohan'], undefined],
  ] as const) {
    type(screen, ...names);
    await screen.whenStable();
    expect(told()).toBe(next);
  }
});

// 5 is the highest price without the message, as the screen tests for more than 5.
it.each([
  [5, []],
  [6, ['Dear: true']],
])('shows a message only at a high price: %i', async (price, told) => {
  store({ people: ['Self', 'Son'].map(person), price });
  const page = (await open()).nativeElement as HTMLElement;
  const messages = [...page.querySelectorAll('ui-message')];
  expect(messages.map(({ textContent }) => textContent.trim())).toEqual(told);
});
