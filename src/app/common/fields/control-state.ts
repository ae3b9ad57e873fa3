import { computed, isSignal, signal, Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { AbstractControl } from '@angular/forms';
import { EMPTY, Observable, of, scan, startWith, switchMap } from 'rxjs';

/**
 * What `readValue` finds in a form, as a signal: the form itself is none, and views wake only for signals. Call
 * it in a field of the component.
 */
export function formSignal<F extends AbstractControl | undefined, T>(
  form: F | Signal<F>,
  readValue: (form: F) => T,
): Signal<T> {
  const currentForm = isSignal(form) ? form : signal(form);
  const eventCount = countEvents(isSignal(form) ? toObservable(form) : of(form));
  const formValue = computed((): unknown => {
    eventCount();
    return currentForm()?.value;
  });
  return computed(() => {
    formValue(); // not for every event: nothing is read anew when a field is only left
    return readValue(currentForm());
  });
}

/** A form control as signals, with what is wrong in it. Call it in a field of the component. */
export function controlState<T>(
  control: Signal<AbstractControl<T> | undefined>,
  label: Signal<string> = signal(''),
) {
  const eventCount = countEvents(toObservable(control));
  const latest = computed(() => ({ control: control(), events: eventCount() }));
  return {
    value: computed(() => latest().control?.value),
    disabled: computed(() => !!latest().control?.disabled),
    /** Also while somebody types, or a back end looks it up. */
    invalid: computed(() => !!(latest().control?.invalid || latest().control?.pending)),
    /** What is wrong, once the field was left or the form refused. */
    error: computed(() => {
      const { control } = latest();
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
  const text = label.replace(/\.$/, '');
  return /^[A-Z][a-z]/.test(text) ? text[0].toLowerCase() + text.slice(1) : text;
}

function errorText({ errors }: AbstractControl, label: string): string {
  const customText = Object.values(errors ?? {}).find((error) => typeof error === 'string');
  if (customText) return customText as string;
  if (label.endsWith('?')) return 'Choose an answer';
  const labelText = labelInSentence(label);
  return errors?.['required'] ? `Enter the ${labelText}` : `Check the ${labelText}`;
}
