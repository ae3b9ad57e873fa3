import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AsyncValidatorFn, FormControl, ValidationErrors } from '@angular/forms';
import { distinctUntilChanged, Observable, of, skip, startWith, switchMap, tap, timer } from 'rxjs';
import { brieflyAtFirst } from '../../common/backend/briefly';
import { checkBriefly } from '../../common/backend/check-briefly';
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

/** Where an entry can't do without its answer. */
interface Need {
  /** By what is said in place of an answer. */
  isNeeded: (problem: string) => boolean;
  /** How long the answer may take, in milliseconds, if not as briefly as others. */
  most?: number;
}

/**
 * For an entry about which a back end knows more: what an office, a model or an inspector brings along. A
 * newer entry makes an earlier answer void, and nobody is asked while somebody types. Without an answer there is nothing
 * to keep, and the next step asks again.
 */
export function brings<In, Out>(
  requestFor: (entry: string) => In | undefined,
  ask: (request: In) => Observable<Outcome<Out>>,
  keep: (found?: Out) => void,
  { isNeeded, most }: Need = { isNeeded: () => false },
): AsyncValidatorFn {
  let settled = '';
  let newest = '';
  let errors: ValidationErrors | null = null;
  const settle = (key: string, problem: ValidationErrors | null, found?: Out) => {
    settled = key;
    errors = problem;
    keep(found);
    return problem;
  };
  return (field) => {
    const request = field.value ? requestFor(field.value as string) : undefined;
    const key = request === undefined ? '' : JSON.stringify(request);
    newest = key;
    if (key === settled) return of(errors);
    if (request === undefined) return of(settle('', null));
    const take = (outcome: Outcome<Out>) => {
      if (key !== newest) return null;
      if (outcome.ok) return settle(key, null, outcome.value);
      const [problem] = outcome.messages;
      if (!isUnanswered(outcome)) return settle(key, { refused: outcome.messages.join('. ') });
      settle('', null);
      return isNeeded(problem) ? { [UNANSWERED]: problem } : null;
    };
    return timer(PAUSE).pipe(switchMap(() => checkBriefly(field, ask(request), take, most)));
  };
}

/** What a field offers. Going to the field asks again, if no answer came. For a field of a component. */
export class Offered<T> {
  private readonly messages = inject(MessageService);
  private readonly closed = inject(DestroyRef);
  private isLoading = false;
  readonly entries = signal<readonly T[]>([]);

  constructor(
    private readonly ask: () => Observable<Outcome<readonly T[]>>,
    private readonly loaded: () => void = () => {},
  ) {
    this.load();
  }

  load(): void {
    if (this.entries().length || this.isLoading) return;
    this.isLoading = true;
    this.ask()
      .pipe(
        tap((outcome) => outcome.ok || this.messages.show(...outcome.messages)),
        brieflyAtFirst(),
        takeUntilDestroyed(this.closed),
      )
      .subscribe((outcome) => {
        this.isLoading = false;
        if (!outcome.ok) return;
        this.entries.set(outcome.value);
        this.loaded();
      });
  }
}
