import { DestroyRef, inject, signal } from '@angular/core';
import { Observable, tap } from 'rxjs';
import { Outcome } from '../backend/outcome';
import { MessageService } from '../record/message.service';

/** If `isRefused` is set, the message is shown as an error. */
export interface RequestMessage {
  text: string;
  isRefused?: true;
}

/** Sends requests for a page without a `CurrentSale`, one at a time. Create it in a field of the page's component. */
export class PageRequests {
  private readonly messageService = inject(MessageService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly itemMessages = signal<ReadonlyMap<object, RequestMessage>>(new Map());
  /** Tells the user what the page is waiting for, such as "Sending the link". '' if the page isn't busy. */
  readonly busyText = signal('');

  /**
   * Sends a request, unless another one is still running. If the page closes before the reply, the reply is ignored.
   * Set `listItem` if the request is about an item in a list. The result is then shown at that item.
   */
  sendRequest<T>(
    busyText: string,
    request: Observable<Outcome<T>>,
    onSuccess: (value: T) => RequestMessage | void,
    listItem?: object,
  ): void {
    if (this.busyText()) return;
    this.clearPageAndItemMessages(listItem);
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
      if (hasReply) this.messageService.reportAppError(error, true);
      else this.messageService.reportUnreadableReply(error);
    };
    request.pipe(tap(handleOutcome)).subscribe({ error: handleError });
  }

  /** Clears the page's messages and the message at `listItem`. Without `listItem`, clears the messages at all items. */
  clearPageAndItemMessages(listItem?: object): void {
    this.messageService.clear();
    this.itemMessages.update(
      (messages) =>
        new Map([...messages].filter(([messageItem]) => listItem && messageItem !== listItem)),
    );
  }

  /**
   * Shows a message at a list item. Messages at other items stay, because the list would move if they disappeared, and
   * the user could click the wrong button.
   */
  private setItemMessage(listItem: object, message: RequestMessage): void {
    this.itemMessages.update((messages) => new Map(messages).set(listItem, message));
  }

  getItemMessage(listItem: object): RequestMessage | undefined {
    return this.itemMessages().get(listItem);
  }
}
