import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AsyncValidatorFn, FormControl, ValidationErrors } from '@angular/forms';
import { distinctUntilChanged, Observable, of, skip, startWith, switchMap, tap, timer } from 'rxjs';
import { isUnclearOutcome, Outcome } from '../../common/backend/outcome';
import { emitNoReplyThenLateReply } from '../../common/backend/short-timeout';
import { validateByLookup } from '../../common/backend/validate-by-lookup';
import { UNCHECKED_ERROR } from '../../common/fields/repeat-checks';
import { MessageService } from '../../common/record/message.service';

/** How long a user has to stop typing before a request is sent, in milliseconds. */
const TYPING_PAUSE = 400;

/**
 * Emits the value of a control when it has changed. `valueChanges` alone also emits when the control is only validated
 * again.
 */
export function observeValueChanges(control: FormControl<string>): Observable<string> {
  return control.valueChanges.pipe(startWith(control.value), distinctUntilChanged(), skip(1));
}

/** Validates the enabled fields again. Call this when another value that their validators use has changed. */
export function revalidateFields(...fields: readonly FormControl<string>[]): void {
  for (const field of fields) if (field.enabled) field.updateValueAndValidity();
}

interface LookUpOptions {
  /** Whether the field is invalid if its request fails with this error message. */
  isReplyRequired: (problem: string) => boolean;
  /** Time limit in milliseconds, for requests that take longer than most. */
  timeout?: number;
}

/**
 * Creates a validator that looks up the entry at a back end, and passes the result to `onResult`, for example the city
 * of an RTO. Waits for a pause in typing, and ignores replies for earlier entries. If a request fails, `onResult` gets
 * undefined, and the next validation repeats the request.
 */
export function createLookUpValidator<In, Out>(
  toRequest: (entry: string) => In | undefined,
  lookUp: (request: In) => Observable<Outcome<Out>>,
  onResult: (found?: Out) => void,
  { isReplyRequired, timeout }: LookUpOptions = { isReplyRequired: () => false },
): AsyncValidatorFn {
  let finishedRequestKey = '';
  let currentRequestKey = '';
  let lastErrors: ValidationErrors | null = null;
  const storeAndReportResult = (key: string, newErrors: ValidationErrors | null, found?: Out) => {
    finishedRequestKey = key;
    lastErrors = newErrors;
    onResult(found);
    return newErrors;
  };
  return (field) => {
    const request = field.value ? toRequest(field.value as string) : undefined;
    const requestKey = request === undefined ? '' : JSON.stringify(request);
    currentRequestKey = requestKey;
    if (requestKey === finishedRequestKey) return of(lastErrors);
    if (request === undefined) return of(storeAndReportResult('', null));
    const toErrors = (outcome: Outcome<Out>) => {
      if (requestKey !== currentRequestKey) return null;
      if (outcome.ok) return storeAndReportResult(requestKey, null, outcome.value);
      const [problem] = outcome.messages;
      if (!isUnclearOutcome(outcome))
        return storeAndReportResult(requestKey, { refused: outcome.messages.join('. ') });
      storeAndReportResult('', null);
      return isReplyRequired(problem) ? { [UNCHECKED_ERROR]: problem } : null;
    };
    return timer(TYPING_PAUSE).pipe(
      switchMap(() => validateByLookup(field, lookUp(request), toErrors, timeout)),
    );
  };
}

/**
 * Loads the options of a form field. To retry after a failure, call `load` when the field gets the focus. Create the
 * loader in a property of a component, because it injects services.
 */
export class OptionsLoader<T> {
  private readonly messageService = inject(MessageService);
  private readonly destroyRef = inject(DestroyRef);
  private isLoading = false;
  readonly options = signal<readonly T[]>([]);

  constructor(
    private readonly requestOptions: () => Observable<Outcome<readonly T[]>>,
    private readonly onLoad: () => void = () => {},
  ) {
    this.load();
  }

  load(): void {
    if (this.options().length || this.isLoading) return;
    this.isLoading = true;
    this.requestOptions()
      .pipe(
        tap((outcome) => outcome.ok || this.messageService.show(...outcome.messages)),
        emitNoReplyThenLateReply(),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((outcome) => {
        this.isLoading = false;
        if (!outcome.ok) return;
        this.options.set(outcome.value);
        this.onLoad();
      });
  }
}
