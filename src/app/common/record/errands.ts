import { DestroyRef, inject, signal } from '@angular/core';
import { Observable, tap } from 'rxjs';
import { Outcome } from '../backend/outcome';
import { MessageService } from './message.service';

/** What came of an errand. Where a back end says that, only its words tell whether it is good or bad. */
export interface ErrandResult {
  text: string;
  isRefused?: true;
}

/** What a page without a record has back ends do, one thing at a time. Create it in a field of the page. */
export class Errands {
  private readonly messages = inject(MessageService);
  private readonly page = inject(DestroyRef);
  private readonly answers = signal<ReadonlyMap<object, ErrandResult>>(new Map());
  /** What the user waits for. */
  readonly busy = signal('');

  /**
   * What was sent arrives also when the page closes, and then changes nothing. `entry`: of a list, for an errand
   * about that. What `then` answers stands there.
   */
  run<T>(
    waiting: string,
    request: Observable<Outcome<T>>,
    then: (value: T) => ErrandResult | void,
    entry?: object,
  ): void {
    if (this.busy()) return;
    this.forget(entry);
    this.busy.set(waiting);
    const use = (outcome: Outcome<T>) => {
      if (this.page.destroyed) return;
      this.busy.set('');
      if (!outcome.ok && !entry) return this.messages.show(...outcome.messages);
      const answer = outcome.ok
        ? then(outcome.value)
        : ({ text: outcome.messages.join('. '), isRefused: true } as const);
      if (entry && answer) this.tell(entry, answer);
    };
    const fail = (problem: unknown) => {
      if (this.page.destroyed) return;
      this.busy.set('');
      this.messages.tellUnusable(problem);
    };
    request.pipe(tap(use)).subscribe({ error: fail });
  }

  /** Takes back what was said about the last ones, or about the last one of an entry. */
  forget(entry?: object): void {
    this.messages.clear();
    this.answers.update(
      (answers) => new Map([...answers].filter(([one]) => entry && one !== entry)),
    );
  }

  /**
   * Answers stay, each at its entry: if the list moved, whoever presses a button twice would send off another
   * entry.
   */
  private tell(entry: object, answer: ErrandResult): void {
    this.answers.update((answers) => new Map(answers).set(entry, answer));
  }

  answerTo(entry: object): ErrandResult | undefined {
    return this.answers().get(entry);
  }
}
