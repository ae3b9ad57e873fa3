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
  private readonly messageService = inject(MessageService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly itemMessages = signal<ReadonlyMap<object, RequestMessage>>(new Map());
  /** What the user waits for. */
  readonly busyText = signal('');

  /**
   * What was sent arrives also when the page closes, and then changes nothing. `listItem`: of a list, for an errand
   * about that. What `onSuccess` answers stands there.
   */
  sendRequest<T>(
    busyText: string,
    request: Observable<Outcome<T>>,
    onSuccess: (value: T) => RequestMessage | void,
    listItem?: object,
  ): void {
    if (this.busyText()) return;
    this.clearMessages(listItem);
    this.busyText.set(busyText);
    let hasReply = false;
    const handleOutcome = (outcome: Outcome<T>) => {
      hasReply = true;
      if (this.destroyRef.destroyed) return;
      this.busyText.set('');
      if (!outcome.ok && !listItem) return this.messageService.show(...outcome.messages);
      const message = outcome.ok
        ? onSuccess(outcome.value)
        : ({ text: outcome.messages.join('. '), isRefused: true } as const);
      if (listItem && message) this.setItemMessage(listItem, message);
    };
    const handleError = (error: unknown) => {
      if (this.destroyRef.destroyed) return;
      this.busyText.set('');
      if (hasReply) this.messageService.showAppError(error, true);
      else this.messageService.showUnreadableReply(error);
    };
    request.pipe(tap(handleOutcome)).subscribe({ error: handleError });
  }

  /** Takes back what was said about the last ones, or about the last one of an entry. */
  clearMessages(listItem?: object): void {
    this.messageService.clear();
    this.itemMessages.update(
      (messages) =>
        new Map([...messages].filter(([messageItem]) => listItem && messageItem !== listItem)),
    );
  }

  /**
   * Answers stay, each at its entry: if the list moved, whoever presses a button twice would send off another
   * entry.
   */
  private setItemMessage(listItem: object, message: RequestMessage): void {
    this.itemMessages.update((messages) => new Map(messages).set(listItem, message));
  }

  messageFor(listItem: object): RequestMessage | undefined {
    return this.itemMessages().get(listItem);
  }
}
