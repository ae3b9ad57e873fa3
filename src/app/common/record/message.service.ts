import { computed, Injectable, signal } from '@angular/core';
import { AbstractControl } from '@angular/forms';

/** The messages of the open page. `PageComponent` shows them, and clears them when the page closes. */
@Injectable({ providedIn: 'root' })
export class MessageService {
  private readonly messagesSignal = signal<readonly string[]>([]);
  private readonly invalidFormSignal = signal<AbstractControl | null>(null, { equal: () => false });
  /** The messages on the page. A new message is left out if an earlier one already contains its text. */
  readonly messages = this.messagesSignal.asReadonly();
  /** The form that the user has tried to send, but that has errors. The page lists its invalid fields. */
  readonly invalidForm = this.invalidFormSignal.asReadonly();
  private readonly findNameOfIncompletePerson = signal<() => string | undefined>(() => undefined);
  /** The name of the next person whose details are incomplete, on a page that checks the insured people one by one. */
  readonly nameOfIncompletePerson = computed(() => this.findNameOfIncompletePerson()());

  show(...messages: readonly string[]): void {
    for (const message of messages) {
      if (
        message &&
        !this.messagesSignal().some((shownMessage) => shownMessage.includes(message))
      ) {
        this.messagesSignal.update((shownMessages) => [...shownMessages, message]);
      }
    }
    if (messages.some((message) => message)) window.scrollTo(0, 0);
  }

  reportUnreadableReply(error: unknown): void {
    console.warn(error);
    this.show("We could not read the insurer's reply. Try again");
  }

  /**
   * Tells the user about an error in the app itself. If a request was sent before the error, the message doesn't ask
   * the user to try again, because that could send a link or a cheque twice.
   */
  reportAppError(appError: unknown, wasRequestSent: boolean): void {
    console.error(appError);
    this.show(
      wasRequestSent
        ? 'Something went wrong in the app after your request was sent. Reload the page to check the result'
        : 'Something went wrong in the app. Try again',
    );
  }

  showFormErrors(
    form: AbstractControl,
    findIncompletePersonName: () => string | undefined = () => undefined,
  ): void {
    form.markAllAsTouched();
    this.findNameOfIncompletePerson.set(findIncompletePersonName);
    this.invalidFormSignal.set(form);
  }

  clear(): void {
    this.messagesSignal.set([]);
    this.invalidFormSignal.set(null);
  }
}
