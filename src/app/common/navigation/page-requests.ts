import { DestroyRef, inject, signal } from '@angular/core';
import { Observable, tap } from 'rxjs';
import { Outcome } from '../backend/outcome';
import { MessageService } from '../record/message.service';

/** The result of a request, as a text for the user. With `isRefused`, it is shown as an error. */
export interface RequestMessage {
  text: string;
  isRefused?: true;
}

/** Sends the requests of a page without a record, one at a time. Create it in a field of the page's component. */
export class PageRequests {
  private readonly messageService = inject(MessageService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly itemMessages = signal<ReadonlyMap<object, RequestMessage>>(new Map());
  /** What the user is waiting for, such as "Sending the link", or ''. */
  readonly busyText = signal('');

  /**
   * Sends a request. If the page closes meanwhile, the request isn't cancelled, but its reply is ignored. Set
   * `listItem` if the request is about an entry of a list: the message from `onSuccess` is then shown at that entry.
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

  /** Clears the page's messages, and those of one list entry or, by default, of all entries. */
  clearMessages(listItem?: object): void {
    this.messageService.clear();
    this.itemMessages.update(
      (messages) =>
        new Map([...messages].filter(([messageItem]) => listItem && messageItem !== listItem)),
    );
  }

  /**
   * Shows a message at a list entry. Earlier messages stay at their entries: if they disappeared, the list would move,
   * and a second click could hit the button of another entry.
   */
  private setItemMessage(listItem: object, message: RequestMessage): void {
    this.itemMessages.update((messages) => new Map(messages).set(listItem, message));
  }

  getItemMessage(listItem: object): RequestMessage | undefined {
    return this.itemMessages().get(listItem);
  }
}
