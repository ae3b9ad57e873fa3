/*
 * Follows one field through a user's whole visit and checks the error text after each step. The
 * steps share one control and depend on the touched and dirty state that earlier steps left
 * behind, so their order matters.
 */
import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { TextComponent } from './text.component';
import { mobileNumberValidator, required } from './validators';

const EMPTY = 'Enter a number';
const WRONG = 'Enter a 10-digit mobile number';

it('shows an error once the user has left the field or tried to submit the form', async () => {
  const fixture = TestBed.createComponent(TextComponent);
  const validators = [...required(EMPTY), mobileNumberValidator];
  const control = new FormControl('', { nonNullable: true, validators });
  fixture.componentRef.setInput('label', 'Number');
  fixture.componentRef.setInput('control', control);
  await fixture.whenStable();
  // The field has to be in the document, because `focus()` and `blur()` have no effect on a
  // detached element.
  document.body.append(fixture.nativeElement as HTMLElement);
  const field = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  const type = (text: string) => {
    field.value = text;
    field.dispatchEvent(new Event('input', { bubbles: true }));
  };

  // Leaving an unchanged field shows no error unless the control was touched before. Typing hides
  // the error, and leaving the field after that shows it, because the control is no longer
  // pristine.
  for (const [what, act, said] of [
    ['enters', () => field.focus(), ''],
    ['passes', () => field.blur(), ''],
    ['comes back', () => field.focus(), ''],
    ['wants to go on', () => control.markAsTouched(), EMPTY],
    ['leaves for the list of errors', () => field.blur(), EMPTY],
    ['comes to correct it', () => field.focus(), EMPTY],
    ['types', () => type('98'), ''],
    ['leaves it', () => field.blur(), WRONG],
    ['types the rest', () => type('9822014321'), ''],
  ] as const) {
    act();
    await fixture.whenStable();
    const error = (fixture.nativeElement as HTMLElement).querySelector('mat-error');
    // A missing `mat-error` counts as an empty text. `what` names the failed step in the test's
    // message.
    expect(error?.textContent.trim() ?? '', what).toBe(said);
  }
});
