/*
 * Types a choice into the sales person field, then runs the `saveEntriesCallback` that the
 * component has stored, as the next step of the sale would. Each case then checks the record, the
 * number of saves, whether the sale went on and whether the callback is still set. The backend
 * clients are fakes: one lists Meena Rao, the other knows only the code 204417.
 */
import { TestBed } from '@angular/core/testing';
import { signal } from '@angular/core';
import { of } from 'rxjs';
import { LookupClient } from '../backend/lookup-client';
import { acceptedOutcome, refusedOutcome } from '../backend/outcome';
import { PolicyServicesClient, SalesPerson } from '../backend/policy-services-client';
import { QuoteFlags } from '../common.model';
import { CurrentSale } from '../record/current-sale';
import { Product } from '../product/product';
import { SalesPersonComponent } from './sales-person.component';
import { SummaryState } from './summary-state';

type Quote = Partial<SalesPerson & QuoteFlags>;

const PRODUCT = {
  recordKey: 'quote',
  // The record starts empty, so at the end it holds just what was saved, and `{}` shows that a
  // refused code left nothing behind.
  newRecord: () => ({}),
  quoteId: () => 'Q1',
  premium: () => 0,
} as unknown as Product<Quote>;

// The number is the expected count both of saves and of calls of the next step. The spaces around
// 204417 are trimmed before the lookup, so they don't reach the saved code.
it.each<[string, Quote, number]>([
  ['Meena Rao (SF1)', { code: 'SF1', name: 'Meena Rao' }, 1],
  [' 204417 ', { code: '204417', name: 'Anil Deshmukh' }, 1],
  ['204400', {}, 0],
  ['', {}, 0],
])('before the next step, "%s" is saved as %j', (choice, person, saves) => {
  sessionStorage.clear();
  const saveProposer = vi.fn(() => of(acceptedOutcome(undefined)));
  const ruvivoLogin = (code: string) =>
    of(
      code === '204417'
        ? acceptedOutcome({ employeeName: 'Anil Deshmukh' })
        : refusedOutcome('Unknown'),
    );
  const getLgCodes = () => of(acceptedOutcome([{ code: 'SF1', name: 'Meena Rao' }]));
  // The component writes this signal and the test reads it, so both must use the same instance.
  const saveEntriesCallback = signal<((next: () => void) => void) | undefined>(undefined);
  TestBed.configureTestingModule({
    providers: [
      { provide: SummaryState, useValue: { refresh: () => undefined, saveEntriesCallback } },
      { provide: LookupClient, useValue: { ruvivoLogin } },
      { provide: PolicyServicesClient, useValue: { getLgCodes } },
    ],
  });
  const currentSale = TestBed.runInInjectionContext(() => new CurrentSale(PRODUCT));
  const screen = TestBed.createComponent(SalesPersonComponent<Quote>);
  screen.componentRef.setInput('currentSale', currentSale);
  screen.componentRef.setInput('salesPersonSettings', {
    backEnd: { saveProposer },
    getSalesPerson: (quote: Quote) => quote,
    applySalesPerson: (quote: Quote, found: SalesPerson) => Object.assign(quote, found),
  });
  screen.detectChanges();

  const page = screen.nativeElement as HTMLElement;
  const field = page.querySelector('input')!;
  field.value = choice;
  field.dispatchEvent(new Event('input'));
  const next = vi.fn();
  saveEntriesCallback()?.(next);
  expect(currentSale.value()).toEqual(person);
  expect(saveProposer).toHaveBeenCalledTimes(saves);
  expect(next).toHaveBeenCalledTimes(saves);
  // A successful save resets the field, which clears the callback. After the refused 204400 it
  // stays set, and an empty field has none.
  expect(!!saveEntriesCallback()).toBe(!!choice && !saves);
});
