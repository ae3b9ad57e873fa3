import { computed, isSignal, signal, Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { AbstractControl } from '@angular/forms';
import { EMPTY, Observable, of, scan, startWith, switchMap } from 'rxjs';

/**
 * What `read` finds in a form, as a signal: the form itself is none, and views wake only for signals. Call
 * it in a field of the component.
 */
export function formSignal<F extends AbstractControl | undefined, T>(
  form: F | Signal<F>,
  read: (form: F) => T,
): Signal<T> {
  const current = isSignal(form) ? form : signal(form);
  const events = countEvents(isSignal(form) ? toObservable(form) : of(form));
  const value = computed((): unknown => {
    events();
    return current()?.value;
  });
  return computed(() => {
    value(); // not for every event: nothing is read anew when a field is only left
    return read(current());
  });
}

/** A form control as signals, with what is wrong in it. Call it in a field of the component. */
export function controlState<T>(
  control: Signal<AbstractControl<T> | undefined>,
  label: Signal<string> = signal(''),
) {
  const events = countEvents(toObservable(control));
  const current = computed(() => ({ control: control(), events: events() }));
  return {
    value: computed(() => current().control?.value),
    disabled: computed(() => !!current().control?.disabled),
    /** Also while somebody types, or a back end looks it up. */
    invalid: computed(() => !!(current().control?.invalid || current().control?.pending)),
    /** What is wrong, once the field was left or the form refused. */
    error: computed(() => {
      const { control } = current();
      return control?.touched && control.invalid ? errorText(control, label()) : '';
    }),
  };
}

function countEvents(controls: Observable<AbstractControl | undefined>): Signal<number> {
  return toSignal(
    controls.pipe(
      switchMap((control) => control?.events.pipe(startWith(null)) ?? EMPTY),
      scan((count) => count + 1, 0),
    ),
    { initialValue: 0 },
  );
}

/** "First name" becomes "first name", "PIN code" stays. A full stop at the end would cut the sentence short. */
export function labelInSentence(label: string): string {
  const name = label.replace(/\.$/, '');
  return /^[A-Z][a-z]/.test(name) ? name[0].toLowerCase() + name.slice(1) : name;
}

function errorText({ errors }: AbstractControl, label: string): string {
  const text = Object.values(errors ?? {}).find((error) => typeof error === 'string');
  if (text) return text as string;
  if (label.endsWith('?')) return 'Choose an answer';
  const name = labelInSentence(label);
  return errors?.['required'] ? `Enter the ${name}` : `Check the ${name}`;
}
