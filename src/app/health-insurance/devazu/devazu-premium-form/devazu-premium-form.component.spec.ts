/*
 * Renders the first price form from a saved quote and checks that removing a parent brings back
 * the question about the eldest member.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { NEVER } from 'rxjs';
import { LookupClient } from '../../../common/backend/lookup-client';
import { DEVAZU } from '../devazu.product';
import { newDevazuInsured, newDevazuRecord } from '../devazu.model';
import { BACK_END, EDITION, PRODUCT } from '../edition';
import { SELLERS_EDITION } from '../sellers-edition';
import DevazuPremiumFormComponent from './devazu-premium-form.component';

it('asks for the eldest member again when the father leaves whose date of birth the saved quote has for Self', async () => {
  // Lookups that never answer keep the test free of HTTP and of city and state lists.
  const lookups = { getCityList: () => NEVER, getState: () => NEVER };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: LookupClient, useValue: lookups },
      { provide: PRODUCT, useValue: DEVAZU },
      { provide: EDITION, useValue: SELLERS_EDITION },
      { provide: BACK_END, useValue: {} },
    ],
  });
  const record = newDevazuRecord();
  // The father may be the eldest just as well as Self, so once he leaves, it is open whose date
  // this is.
  record.calculatePremiumData.elderMemberDob = '02/06/1955';
  record.insuredDetailsData = [
    { ...newDevazuInsured('Self'), dateOfBirth: '02/06/1955' }, // the date with which the price was requested
    newDevazuInsured('Father'),
  ];
  // Has to happen before `createComponent`, because the component opens its sale while it is being
  // constructed.
  sessionStorage.setItem(DEVAZU.recordKey, JSON.stringify(record));
  const screen = TestBed.createComponent(DevazuPremiumFormComponent);
  await screen.whenStable();
  const page = screen.nativeElement as HTMLElement;
  const family = [...page.querySelectorAll('ui-family label')];
  family
    .find(({ textContent }) => textContent.trim() === 'Father')!
    .querySelector('input')!
    .click();
  // Lets the form render the result of the click before the text is checked.
  await screen.whenStable();
  expect(page.textContent).toContain("Is this still the eldest member's date of birth?");
});
