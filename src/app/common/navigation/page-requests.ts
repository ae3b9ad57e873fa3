import { DestroyRef, inject, signal } from '@angular/core';
import { Observable, tap } from 'rxjs';
import { Outcome } from '../backend/outcome';
import { MessageService } from '../record/message.service';

/** What came of an errand. Where a back end says that, only its words tell whether it is good or bad. */
export interface RequestMessage {
  text: string;
  isRefused?: true;
}

/** What a page without a record has back ends do, one thing at a time. Create it in a field of the page. */
export class PageRequests {
  private readonly messages = inject(MessageService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly entryMessages = signal<ReadonlyMap<object, RequestMessage>>(new Map());
  /** What the user waits for. */
  readonly busy = signal('');

  /**
   * What was sent arrives also when the page closes, and then changes nothing. `entry`: of a list, for an errand
   * about that. What `then` answers stands there.
   */
  send<T>(
    waiting: string,
    request: Observable<Outcome<T>>,
    then: (value: T) => RequestMessage | void,
    entry?: object,
  ): void {
    if (this.busy()) return;
    this.clearMessages(entry);
    this.busy.set(waiting);
    let hasReply = false;
    const use = (outcome: Outcome<T>) => {
      hasReply = true;
      if (this.destroyRef.destroyed) return;
      this.busy.set('');
      if (!outcome.ok && !entry) return this.messages.show(...outcome.messages);
      const answer = outcome.ok
        ? then(outcome.value)
        : ({ text: outcome.messages.join('. '), isRefused: true } as const);
      if (entry && answer) this.showAt(entry, answer);
    };
    const fail = (problem: unknown) => {
      if (this.destroyRef.destroyed) return;
      this.busy.set('');
      if (hasReply) this.messages.showAppError(problem, true);
      else this.messages.showUnusableAnswer(problem);
    };
    request.pipe(tap(use)).subscribe({ error: fail });
  }

  /** Takes back what was said about the last ones, or about the last one of an entry. */
  clearMessages(entry?: object): void {
    this.messages.clear();
    this.entryMessages.update(
      (answers) => new Map([...answers].filter(([one]) => entry && one !== entry)),
    );
  }

  /**
   * Answers stay, each at its entry: if the list moved, whoever presses a button twice would send off another
   * entry.
   */
  private showAt(entry: object, answer: RequestMessage): void {
    this.entryMessages.update((answers) => new Map(answers).set(entry, answer));
  }

  messageAt(entry: object): RequestMessage | undefined {
    return this.entryMessages().get(entry);
  }
}
