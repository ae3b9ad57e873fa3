/*
 * Tests the check of a manager's code with a faked lookup and fake timers, which skip the delay
 * before the bank is asked. The cases cover late replies, saved quotes, refusals and silence. The
 * component has to be rendered first, since its ngOnInit attaches the async validator to the form.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, Observable, of, Subject } from 'rxjs';
import { LookupClient } from '../backend/lookup-client';
import { acceptedOutcome, NO_REPLY, Outcome, refusedOutcome } from '../backend/outcome';
import { createManagerCodeForm, ManagerCodeComponent } from './manager-code.component';

it('does not accept a new code with the previous manager’s name', () => {
  vi.useFakeTimers();
  const answers: Record<string, Subject<Outcome<string>>> = {};
  // A repeated lookup replaces the code's Subject, so a test answers the latest request.
  const verifyMangaerCode = (code: string) => (answers[code] = new Subject());
  TestBed.configureTestingModule({
    providers: [{ provide: LookupClient, useValue: { verifyMangaerCode } }],
  });
  const form = createManagerCodeForm();
  const screen = TestBed.createComponent(ManagerCodeComponent);
  screen.componentRef.setInput('form', form);
  screen.detectChanges();

  form.controls.code.setValue('1001');
  vi.advanceTimersByTime(1000);
  form.controls.code.setValue('1002');
  // This reply is late: the new code has cancelled the check of 1001, so its name must not appear,
  // and the form is still waiting for 1002.
  answers['1001'].next(acceptedOutcome('Sunil Patwardhan'));
  expect(form.valid).toBe(false);

  vi.advanceTimersByTime(1000);
  answers['1002'].next(acceptedOutcome('Asha Menon'));
  // Angular waits for an async validator to complete before it settles the form's status.
  answers['1002'].complete();
  expect(form.getRawValue()).toEqual({ code: '1002', name: 'Asha Menon' });
  expect(form.valid).toBe(true);

  // Typing 100 clears the name. The bank must then be asked about 1002 again although it was
  // confirmed before, or the name would stay empty.
  form.controls.code.setValue('100'); // the last digit is typed once more
  form.controls.code.setValue('1002');
  vi.advanceTimersByTime(1000);
  answers['1002'].next(acceptedOutcome('Asha Menon'));
  answers['1002'].complete();
  expect([form.valid, form.value.name]).toEqual([true, 'Asha Menon']);

  form.controls.code.clearValidators(); // for forms that don't require a code
  form.controls.code.setValue('');
  expect([form.valid, form.value.name]).toEqual([true, '']);
  vi.useRealTimers();
});

it('shows the manager of a saved quote without creating a draft', () => {
  vi.useFakeTimers();
  const verifyMangaerCode = () => of(acceptedOutcome('Asha Menon'));
  TestBed.configureTestingModule({
    providers: [{ provide: LookupClient, useValue: { verifyMangaerCode } }],
  });
  const form = createManagerCodeForm();
  form.setValue({ code: '1001', name: '' });
  const typed: unknown[] = [];
  const screen = TestBed.createComponent(ManagerCodeComponent);
  screen.componentRef.setInput('form', form);
  screen.detectChanges();
  // Subscribes after the first rendering, because ngOnInit itself triggers a value change. From
  // here on, filling in the name must stay silent, as the user hasn't edited the code.
  form.valueChanges.subscribe((entries) => typed.push(entries));
  vi.advanceTimersByTime(1000);
  vi.useRealTimers();
  expect(typed).toEqual([]);
  expect(form.value).toEqual({ code: '1001', name: 'Asha Menon' });
  screen.detectChanges();
  expect(screen.nativeElement.textContent).toContain('Asha Menon');
});

// Each row has the end of the title, whether the form becomes valid, the bank's reply and, for a
// saved quote, the manager's name.
it.each<[string, boolean, Observable<Outcome<string>>, string?]>([
  ['refuses the code', false, of(refusedOutcome('No manager was found with this code'))],
  ['does not reply', true, of(NO_REPLY)],
  ['never ends its reply', true, NEVER],
  [
    'refuses the code of a saved quote',
    false,
    of(refusedOutcome('No manager was found with this code')),
    'Asha',
  ],
  ['does not reply to that of a saved quote', true, of(NO_REPLY), 'Asha'],
])('when the bank %s, the sale can continue: %s', (_, goesOn, answer, saved) => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({
    providers: [{ provide: LookupClient, useValue: { verifyMangaerCode: () => answer } }],
  });
  const form = createManagerCodeForm();
  if (saved) form.setValue({ code: '1001', name: saved });
  const screen = TestBed.createComponent(ManagerCodeComponent);
  screen.componentRef.setInput('form', form);
  screen.detectChanges();
  // A saved code is checked when the component starts, so only a new one is typed here.
  if (!saved) form.controls.code.setValue('1001');
  // Longer than the delay of 300 ms and the limit of 10,000 ms together, so that even NEVER ends
  // as no reply.
  vi.advanceTimersByTime(20_000);
  vi.useRealTimers();
  // A saved name survives silence but not a refusal. It is then shown in place of the "You can
  // continue" hint.
  const name = (goesOn && saved) || '';
  expect([form.valid, form.value]).toEqual([goesOn, { code: '1001', name }]);
  screen.detectChanges();
  expect(screen.nativeElement.textContent.includes(name || 'You can continue')).toBe(goesOn);
});
