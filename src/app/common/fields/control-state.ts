import { computed, isSignal, signal, Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { AbstractControl } from '@angular/forms';
import { EMPTY, Observable, of, scan, startWith, switchMap } from 'rxjs';

/**
 * Returns a signal with the result of `readValue`, updated whenever the form's value changes. Needs an injection
 * context.
 */
export function createFormSignal<F extends AbstractControl | undefined, T>(
  formOrSignal: F | Signal<F>,
  readValue: (form: F) => T,
): Signal<T> {
  const currentForm = isSignal(formOrSignal) ? formOrSignal : signal(formOrSignal);
  const eventCount = countControlEvents(
    isSignal(formOrSignal) ? toObservable(formOrSignal) : of(formOrSignal),
  );
  const formValue = computed((): unknown => {
    eventCount();
    return currentForm()?.value;
  });
  return computed(() => {
    formValue(); // so that `readValue` runs only for a new value, not for other events such as a blur
    return readValue(currentForm());
  });
}

/** Returns signals with a control's value and error text. Needs an injection context. */
export function createControlState<T>(
  control: Signal<AbstractControl<T> | undefined>,
  label: Signal<string> = signal(''),
) {
  const eventCount = countControlEvents(toObservable(control));
  const latestState = computed(() => ({ control: control(), events: eventCount() }));
  return {
    value: computed(() => latestState().control?.value),
    disabled: computed(() => !!latestState().control?.disabled),
    /**
     * Whether the entry is invalid, or still being checked by a back end. Unlike `error`, this doesn't wait until the
     * user has left the field.
     */
    invalid: computed(() => !!(latestState().control?.invalid || latestState().control?.pending)),
    /** Empty until the user has left the field or tried to submit the form. */
    error: computed(() => {
      const { control } = latestState();
      return control?.touched && control.invalid ? getControlErrorText(control, label()) : '';
    }),
  };
}

function countControlEvents(controls: Observable<AbstractControl | undefined>): Signal<number> {
  return toSignal(
    controls.pipe(
      switchMap((control) => control?.events.pipe(startWith(null)) ?? EMPTY),
      scan((count) => count + 1, 0),
    ),
    { initialValue: 0 },
  );
}

/** Returns a label for use within a sentence: "First name" becomes "first name", but "PIN code" keeps its capitals. */
export function formatLabelForSentence(label: string): string {
  const text = label.replace(/\.$/, '');
  return /^[A-Z][a-z]/.test(text) ? text[0].toLowerCase() + text.slice(1) : text;
}

function getControlErrorText({ errors }: AbstractControl, label: string): string {
  const customErrorText = Object.values(errors ?? {}).find((error) => typeof error === 'string');
  if (customErrorText) return customErrorText as string;
  if (label.endsWith('?')) return 'Choose an answer';
  const labelText = formatLabelForSentence(label);
  return errors?.['required'] ? `Enter the ${labelText}` : `Check the ${labelText}`;
}
