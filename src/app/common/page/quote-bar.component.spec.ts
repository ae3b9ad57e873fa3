/*
 * Renders the bar with a stubbed sale in each price state and checks two texts: all that `.told`
 * shows, and what its status region still holds without the `aria-hidden` parts.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { QuoteBarComponent } from './quote-bar.component';

it.each([
  [
    'what is chosen before there is a price',
    { premium: 0, isPriceCurrent: true, busy: '' },
    '',
    'Building ₹25 lakh',
  ],
  [
    'that the first price is loading',
    { premium: 0, isPriceCurrent: false, busy: 'Getting it' },
    'Getting it',
  ],
  ['the price', { premium: 2183, isPriceCurrent: true, busy: '' }, 'Building ₹25 lakh₹2,183'],
  [
    'that a price is outdated',
    { premium: 9, isPriceCurrent: false, busy: '' },
    'This price is out of date',
    'This price is out of date₹9',
  ],
])(
  'shows %s, and announces only what happens to the price',
  async (_, known, heard, seen = heard) => {
    const bar = TestBed.createComponent(QuoteBarComponent);
    // The product has no `priceLines`, so the bar shows the price in a plain paragraph, not in the
    // button that opens the lines.
    const record = {
      premium: signal(known.premium),
      isPriceCurrent: signal(known.isPriceCurrent),
      busyText: signal(known.busy),
      value: signal({}),
      product: { termText: () => '1 year' },
    };
    bar.componentRef.setInput('buttonLabel', 'Continue');
    bar.componentRef.setInput('priceNote', 'Building ₹25 lakh');
    bar.componentRef.setInput('currentSale', record);
    await bar.whenStable();
    const told = (bar.nativeElement as HTMLElement).querySelector('.told')!;
    expect(told.textContent).toBe(seen);
    // Must follow the check of the full text, because it changes the DOM. For the outdated price,
    // it removes “₹9” and leaves the sentence.
    for (const silent of told.querySelectorAll('[aria-hidden]')) silent.remove();
    expect(told.querySelector('[role=status]')!.textContent).toBe(heard);
  },
);
