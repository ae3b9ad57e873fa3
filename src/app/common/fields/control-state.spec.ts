/*
 * Checks that signals made by `createFormSignal` follow their form, whether they get the form
 * itself or a signal of it. The table's changes are applied first to the component's own form and
 * then to the one passed as an input, with a wait after each, so the rendered text shows both
 * results. Another test lets an effect change the form that it reads, and counts the runs to show
 * that this settles. The last table covers labels within a sentence.
 */
import { ChangeDetectionStrategy, Component, effect, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup } from '@angular/forms';
import { createFormSignal, formatLabelForSentence } from './control-state';
import { setEnabled } from './set-enabled';

const formOf = (name: string) =>
  new FormGroup({
    name: new FormControl(name, { nonNullable: true }),
    city: new FormControl('Pune', { nonNullable: true }),
  });
type Form = ReturnType<typeof formOf>;
/**
 * A disabled control is missing from the group's `value`, so `city` is undefined then. `join`
 * turns that into an empty text and `trim` drops the space left over: "Arvind " becomes "Arvind".
 */
const said = ({ value: { name, city } }: Form) => [name, city].join(' ').trim();

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '{{ own() }}, {{ given() }}',
})
class FollowingComponent {
  readonly form = input.required<Form>();
  readonly ownForm = formOf('Arvind');
  /**
   * Has to come after `ownForm`, because field initializers run in order. They also run in the
   * injection context that `createFormSignal` needs.
   */
  readonly own = createFormSignal(this.ownForm, said);
  readonly given = createFormSignal(this.form, said);
}

const CHANGES: readonly [string, (form: Form) => void, string][] = [
  ['no change', () => {}, 'Arvind Pune'],
  ['an entry', (form) => form.controls.name.setValue('Meera'), 'Meera Pune'],
  [
    'another control',
    (form) => form.setControl('name', formOf('Meera').controls.name),
    'Meera Pune',
  ],
  ['a field was disabled', (form) => form.controls.city.disable(), 'Arvind'],
  [
    'a change without an event, once another event follows',
    (form) => {
      // Changes the value silently, so the signals can't notice it yet. The touch that follows
      // does send an event, which makes them read the value again.
      form.controls.name.setValue('Meera', { emitEvent: false });
      form.markAsTouched();
    },
    'Meera Pune',
  ],
];

it.each(CHANGES)('updates the signals of a form after %s', async (_, change, text) => {
  const fixture = TestBed.createComponent(FollowingComponent);
  const form = formOf('Arvind');
  fixture.componentRef.setInput('form', form);
  const { own, ownForm } = fixture.componentInstance;
  expect(own()).toBe('Arvind Pune'); // reads the signal once before the form changes
  change(ownForm);
  await fixture.whenStable();
  change(form);
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).textContent).toBe(`${text}, ${text}`);
});

it('lets one entry of a form enable another field, without an endless loop', () => {
  const form = formOf('Arvind');
  let runs = 0;
  TestBed.runInInjectionContext(() => {
    const entries = createFormSignal(form, ({ value }) => value);
    effect(() => {
      // The ninth run changes nothing, so an endless loop would stop there and fail the last
      // expectation instead of hanging the test.
      if (++runs < 9) setEnabled(form.controls.city, entries().name === 'Meera');
    });
  });
  TestBed.tick();
  expect(form.controls.city.disabled).toBe(true);
  form.controls.name.setValue('Meera');
  TestBed.tick();
  expect(form.controls.city.enabled).toBe(true);
  expect(runs).toBeLessThan(9); // otherwise each run would trigger the next one
});

it.each([
  ['First name', 'first name'],
  ['PIN code', 'PIN code'],
  ['Glasses a week.', 'glasses a week'],
])('“%s” reads “%s” within a sentence', (label, text) => {
  expect(formatLabelForSentence(label)).toBe(text);
});
