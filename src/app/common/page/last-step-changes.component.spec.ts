/*
 * Checks the whole text that the component renders after a step that changed the price and added
 * covers. The rows vary the new price, the product's current premium and the payment state.
 * Because the full text is compared, an unexpected extra line fails too.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { CurrentSale } from '../record/current-sale';
import { LastStepChangesComponent } from './last-step-changes.component';

it.each([
  [
    'shows the change',
    1200,
    1200,
    'No',
    'The price has changed because of your entries under “Family”: ₹1,200, not ₹1,000. Added: Wellness',
  ],
  ['shows nothing until it is known', 0, 0, 'No', ''],
  ['shows nothing if another user has changed it since', 1200, 1500, 'No', ''],
  ['shows nothing once the quote is paid', 1200, 1200, 'Yes', ''],
])('for a new price, %s', async (_, now, premium, isPaymentDone, text) => {
  const fixture = TestBed.createComponent(LastStepChangesComponent);
  const product = {
    root: '/sale',
    steps: { Family: ['family'] },
    premium: () => premium,
    extraCovers: () => ['Wellness', 'Dental'],
  };
  // The address yields the step name “Family”, and must differ from the router's URL, or nothing
  // is shown. Of the added covers, only 'Wellness' is still in `extraCovers`, so the text names it
  // alone. A `now` of 0 counts as not known, even if the premium is also 0.
  const lastStep = {
    address: '/sale/family',
    price: { before: 1000, now },
    added: ['Wellness', 'switched off since'],
    dropped: [],
  };
  const record = { product, localState: { lastStep }, value: signal({ isPaymentDone }) };
  fixture.componentRef.setInput('currentSale', record as unknown as CurrentSale<object>);
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).textContent.trim()).toBe(text);
});
