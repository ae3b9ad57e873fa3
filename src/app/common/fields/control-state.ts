import { computed, Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { AbstractControl } from '@angular/forms';
import { EMPTY, scan, startWith, switchMap } from 'rxjs';

/** A form control as signals, since views wake only for signals. Call it in a field of the component. */
export function controlState<T>(
  control: Signal<AbstractControl<T> | undefined>,
  label: Signal<string>,
) {
  const changes = toSignal(
    toObservable(control).pipe(
      switchMap((control) => control?.events.pipe(startWith(null)) ?? EMPTY),
      scan((count) => count + 1, 0),
    ),
    { initialValue: 0 },
  );
  const current = computed(() => ({ control: control(), changes: changes() }));
  return {
    value: computed(() => current().control?.value),
    disabled: computed(() => !!current().control?.disabled),
    /** What is wrong, once the field was left or the form refused. */
    error: computed(() => {
      const { control } = current();
      return control?.touched && control.invalid ? errorText(control, label()) : '';
    }),
  };
}

/** "First name" becomes "first name", "PIN code" stays. */
export function withinSentence(label: string): string {
  return /^[A-Z][a-z]/.test(label) ? label[0].toLowerCase() + label.slice(1) : label;
}

function errorText({ errors }: AbstractControl, label: string): string {
  const text = Object.values(errors ?? {}).find((error) => typeof error === 'string');
  if (text) return text as string;
  if (label.endsWith('?')) return 'Choose an answer';
  const name = withinSentence(label);
  return errors?.['required'] ? `Enter the ${name}` : `Check the ${name}`;
}
