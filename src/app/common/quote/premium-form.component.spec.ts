/*
 * Tests the premium form with a product that adds its own field and a family rule depending on
 * that field. `FirstFormComponent` plays the product: it projects a choice into the form and
 * supplies the settings that read and write a `Quote`. The test picks a value, presses the next
 * button, and then checks both the message on the page and the entries in session storage.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { FormGroup } from '@angular/forms';
import { provideRouter } from '@angular/router';
import { NEVER, of } from 'rxjs';
import { LookupClient } from '../backend/lookup-client';
import { acceptedOutcome } from '../backend/outcome';
import { QuoteFlags } from '../common.model';
import { ChoiceComponent } from '../fields/choice.component';
import { textControl } from '../fields/text-control';
import { required } from '../fields/validators';
import { Product } from '../product/product';
import { CurrentSale } from '../record/current-sale';
import {
  PremiumFormComponent,
  PremiumFormEntries,
  PremiumFormSettings,
} from './premium-form.component';

type Own = { share: string };
type Quote = QuoteFlags & { entries: PremiumFormEntries & { own: Own } };

/**
 * Has just the members given here; the cast through `Partial` lets it pass as a whole product.
 * `recordKey` must match the session storage key that the test fills.
 */
const PRODUCT = {
  name: 'Quote',
  recordKey: 'quote',
  steps: {},
  quoteId: () => '',
  premium: () => 0,
  termText: () => '',
} as Partial<Product<Quote>> as Product<Quote>;

/**
 * Complete but for `own.share`, so that choice decides whether the form can be submitted.
 */
const ENTRIES: Quote['entries'] = {
  family: ['Self', 'Father'],
  staying: [],
  birthDate: '14/03/1958',
  place: { city: 'Pune', state: 'Maharashtra' },
  plan: 'Classic',
  sumInsured: '500000',
  contact: { mobileNumber: '9812044321', emailId: 'arvind@example.com' },
  own: { share: '' },
};

/** A form in which the family shares one sum insured, or each person has one. */
@Component({
  selector: 'ui-first-form',
  imports: [ChoiceComponent, PremiumFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-premium-form [currentSale]="currentSale" [formSettings]="settings">
      <ui-choice label="Sum" [options]="['Shared', 'Each']" [control]="form.controls.share" />
    </ui-premium-form>
  `,
})
class FirstFormComponent {
  readonly currentSale = new CurrentSale(PRODUCT);
  /**
   * Must be initialised before `settings`, which hands this same group to the premium form.
   */
  readonly form = new FormGroup({ share: textControl(required('Choose the sum')) });
  readonly settings: PremiumFormSettings<Quote, void, Own> = {
    relations: ['Self', 'Father'],
    maxChildren: 4,
    plans: ['Classic'],
    sumsInsured: [500000],
    // Reads the product's field as well as the family: with "Shared", the two people of `ENTRIES`
    // are refused, while one person would pass.
    familyValidator: ({ value }) =>
      this.form.value.share === 'Shared' && value.length > 1
        ? { family: 'Parents have a sum of their own' }
        : null,
    readEntries: ({ entries }) => entries,
    productFields: { form: this.form, getRecordedEntries: ({ entries }) => entries.own },
    getMembers: () => [],
    applyEntries: (record, entries) => (record.entries = entries),
    send: () => of(acceptedOutcome(undefined)),
  };
}

const page = ({ nativeElement }: ComponentFixture<unknown>) => nativeElement as HTMLElement;

async function choose(screen: ComponentFixture<unknown>, share: string): Promise<void> {
  page(screen).querySelector<HTMLElement>(`input[value="${share}"]`)!.click();
  page(screen).querySelector<HTMLElement>('.next')!.click();
  await screen.whenStable();
}

it("supports a product's own section and its rule for the family", async () => {
  // Neither lookup ever answers, so the test runs on the recorded city and state.
  const lookups = { getCityList: () => NEVER, getState: () => NEVER };
  TestBed.configureTestingModule({
    providers: [provideRouter([]), { provide: LookupClient, useValue: lookups }],
  });
  // The quote has to be stored before the component is created, which starts from it.
  sessionStorage.setItem('quote', JSON.stringify({ entries: ENTRIES }));
  const screen = TestBed.createComponent(FirstFormComponent);
  await screen.whenStable();
  // Parsed afresh at each call, because a submit replaces the stored text.
  const entered = () => (JSON.parse(sessionStorage.getItem('quote')!) as Quote).entries.own;

  await choose(screen, 'Shared');
  expect(page(screen).textContent).toContain('Parents have a sum of their own');
  // The refused submit must leave the stored entries as they were.
  expect(entered()).toEqual({ share: '' });

  // Changing `share` alone must clear the family's error, though nobody touches the family field.
  await choose(screen, 'Each');
  expect(page(screen).textContent).not.toContain('Parents have a sum of their own');
  expect(entered()).toEqual({ share: 'Each' });
});
