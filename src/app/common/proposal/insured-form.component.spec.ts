import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { of } from 'rxjs';
import { QuoteFlags } from '../common.model';
import { FORMS } from '../fields/form-providers';
import { OpenRecord } from '../record/open-record';
import { Product } from '../record/product';
import { InsuredFormComponent, InsuredSettings } from './insured-form.component';
import { Insured } from './insured.rules';

type Quote = QuoteFlags & { people: Insured[]; price: number };

const PRODUCT = {
  name: 'Quote',
  recordKey: 'quote',
  steps: {},
  quoteId: () => 'Q1',
  premium: ({ price }) => price,
  term: () => '',
} as Partial<Product<Quote>> as Product<Quote>;

@Component({
  selector: 'ui-people-screen',
  imports: [InsuredFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-insured-form [record]="record" [settings]="settings" />`,
})
class PeopleScreenComponent {
  readonly record = new OpenRecord(PRODUCT);
  readonly settings: InsuredSettings<Quote, { price: number; flags: Partial<QuoteFlags> }> = {
    members: ({ people }) => people,
    elderMemberDob: () => '14/03/1978',
    occupations: ['Teacher'],
    send: () => of({ ok: true, value: { price: 9, flags: { isPaymentDone: 'Yes' } } }),
    accept: (record, { price }) => {
      record.price = price;
    },
  };
}

const person = (relationshipWithProposer: string) =>
  ({ relationshipWithProposer, firstName: '', gender: 'Male' }) as Insured;

const store = (quote: Partial<Quote>) => sessionStorage.setItem('quote', JSON.stringify(quote));

async function open(): Promise<ComponentFixture<PeopleScreenComponent>> {
  const screen = TestBed.createComponent(PeopleScreenComponent);
  await screen.whenStable();
  return screen;
}

const firstNames = ({ nativeElement }: ComponentFixture<unknown>) => [
  ...(nativeElement as HTMLElement).querySelectorAll<HTMLInputElement>(
    '[data-label="First name"] input',
  ),
];

beforeEach(() => {
  sessionStorage.clear();
  TestBed.configureTestingModule({ providers: [provideRouter([]), FORMS] });
});

it('keeps what was typed about each person while others come and go', async () => {
  store({ people: ['Self', 'Son', 'Daughter'].map(person), price: 5 });
  const screen = await open();
  firstNames(screen).forEach((field, i) => {
    field.value = ['Arvind', 'Rohan', 'Anika'][i];
    field.dispatchEvent(new Event('input'));
  });
  store({ people: ['Self', 'Spouse', 'Daughter'].map(person), price: 5 });
  expect(firstNames(await open()).map(({ value }) => value)).toEqual(['Arvind', '', 'Anika']);
});

it('finds out that the customer has paid by the link, and takes no new price for it', async () => {
  store({ people: [person('Self')], price: 5, sendLinkToCustomer: 'Yes' });
  await open();
  const stored = JSON.parse(sessionStorage.getItem('quote')!) as Quote;
  expect([stored.isPaymentDone, stored.price]).toEqual(['Yes', 5]);
});
