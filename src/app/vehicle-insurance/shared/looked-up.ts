import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AsyncValidatorFn, FormControl, ValidationErrors } from '@angular/forms';
import {
  distinctUntilChanged,
  map,
  Observable,
  of,
  skip,
  startWith,
  Subscription,
  switchMap,
  timer,
} from 'rxjs';
import { isUnanswered, Outcome } from '../../common/backend/outcome';
import { UNANSWERED } from '../../common/fields/unanswered';
import { MessageService } from '../../common/record/message.service';

/** Between two keys, in milliseconds */
const PAUSE = 400;

/** A control that is checked again tells its value again. */
export function changesOf(control: FormControl<string>): Observable<string> {
  return control.valueChanges.pipe(startWith(control.value), distinctUntilChanged(), skip(1));
}

/** For rules that read more than their own field. */
export function judge(...fields: readonly FormControl<string>[]): void {
  for (const field of fields) if (field.enabled) field.updateValueAndValidity();
}

/**
 * For an entry about which a back end knows more: what an office, a model or an inspector brings along. A
 * newer entry makes an earlier answer void, and nobody is asked while somebody types. Without an answer, the
 * next step asks again.
 */
export function brings<In, Out>(
  requestFor: (entry: string) => In | undefined,
  ask: (request: In) => Observable<Outcome<Out>>,
  keep: (found?: Out) => void,
): AsyncValidatorFn {
  let settled = '';
  let errors: ValidationErrors | null = null;
  return ({ value }) => {
    const request = value ? requestFor(value as string) : undefined;
    const key = request === undefined ? '' : JSON.stringify(request);
    if (key === settled) return of(errors);
    if (request === undefined) {
      settled = '';
      errors = null;
      keep();
      return of(null);
    }
    return timer(PAUSE).pipe(
      switchMap(() => ask(request)),
      map((outcome) => {
        if (isUnanswered(outcome)) return { [UNANSWERED]: (outcome as Refusal).messages[0] };
        settled = key;
        errors = outcome.ok ? null : { refused: outcome.messages.join('. ') };
        keep(outcome.ok ? outcome.value : undefined);
        return errors;
      }),
    );
  };
}

type Refusal = Extract<Outcome, { ok: false }>;

/** What a field offers. Going to the field asks again, if no answer came. For a field of a component. */
export class Offered<T> {
  private readonly messages = inject(MessageService);
  private readonly closed = inject(DestroyRef);
  private loading?: Subscription;
  readonly entries = signal<readonly T[]>([]);

  constructor(
    private readonly ask: () => Observable<Outcome<readonly T[]>>,
    private readonly loaded: () => void = () => {},
  ) {
    this.load();
  }

  load(): void {
    if (this.entries().length || this.loading?.closed === false) return;
    this.loading = this.ask()
      .pipe(takeUntilDestroyed(this.closed))
      .subscribe((outcome) => {
        if (!outcome.ok) return this.messages.show(...outcome.messages);
        this.entries.set(outcome.value);
        this.loaded();
      });
  }
}
