/*
 * Checks that `AskedAnewDirective` empties and restores the mobile number and PAN as the identity
 * entries change. The directive reacts to focus events on `ui-identity`, which the test sends
 * itself. All steps share one page, so each expectation depends on the steps before it.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup } from '@angular/forms';
import { AskedAnewDirective } from './asked-anew.directive';
import { IdentityComponent } from './identity.component';
import { personFields } from './identity.form';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AskedAnewDirective, IdentityComponent],
  template: `<ui-identity [form]="form" [askedAnew]="[mobile, pan]" />`,
})
class PageComponent {
  readonly form = new FormGroup(personFields());
  readonly mobile = new FormControl('9812044321', { nonNullable: true });
  readonly pan = new FormControl('ABCPM4321K', { nonNullable: true });
}

it('asks somebody else for what only the one before could tell, and takes a slip back', async () => {
  const fixture = TestBed.createComponent(PageComponent);
  await fixture.whenStable();
  const page = fixture.componentInstance;
  const identity = (fixture.nativeElement as HTMLElement).querySelector('ui-identity')!;
  // The first focusin makes the directive remember the current entries, so the form must be filled
  // before the first call. They are compared at focusout, after the change.
  const type = (entries: Partial<Record<'firstName' | 'dateOfBirth', string>>) => {
    identity.dispatchEvent(new FocusEvent('focusin'));
    page.form.patchValue(entries);
    identity.dispatchEvent(new FocusEvent('focusout'));
    return [page.mobile.value, page.pan.value];
  };
  const his = ['9812044321', 'ABCPM4321K'];
  page.form.setValue({ firstName: 'Arvind', lastName: 'Mehta', dateOfBirth: '14/03/1978' });
  expect(type({ firstName: 'Arun' })).toEqual(his); // a correction
  expect(type({ firstName: 'Sunita' })).toEqual(his);
  expect(type({ dateOfBirth: '02/11/1981' })).toEqual(['', '']);
  page.mobile.setValue('9822055555');
  expect(type({ firstName: 'Sunitha' })).toEqual(['9822055555', '']);
  // The date of birth is enough to bring the first person back, although the name still differs.
  // Only a field that is still empty gets its old value, so the new mobile number stays.
  expect(type({ dateOfBirth: '14/03/1978' })).toEqual(['9822055555', 'ABCPM4321K']);
});
