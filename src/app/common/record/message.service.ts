import { computed, Injectable, signal } from '@angular/core';
import { AbstractControl } from '@angular/forms';

/** The messages of the open page. `PageComponent` shows them, and clears them when the page closes. */
@Injectable({ providedIn: 'root' })
export class MessageService {
  private readonly messageLines = signal<readonly string[]>([]);
  private readonly formWithErrors = signal<AbstractControl | null>(null, { equal: () => false });
  /** The messages on the page. A message that is part of an earlier one is left out. */
  readonly messages = this.messageLines.asReadonly();
  /** The form that the user has to correct, until the next attempt to send it. The page lists its wrong fields. */
  readonly invalidForm = this.formWithErrors.asReadonly();
  private readonly findNextPerson = signal<() => string | undefined>(() => undefined);
  /** The name of the person whose entries come next, if the form checks one person at a time. */
  readonly nextPerson = computed(() => this.findNextPerson()());

  show(...messages: readonly string[]): void {
    for (const message of messages) {
      if (message && !this.messageLines().some((line) => line.includes(message))) {
        this.messageLines.update((lines) => [...lines, message]);
      }
    }
    if (messages.some((message) => message)) window.scrollTo(0, 0);
  }

  /** Call this when a reply arrives, but reading it throws an error. */
  showUnreadableReply(error: unknown): void {
    console.warn(error);
    this.show("We could not read the insurer's reply. Try again");
  }

  /**
   * Call this after an error in the app itself. Set `isSent` if the request went out before the error: it may have
   * worked, and repeating it could send a link or a cheque twice.
   */
  showAppError(problem: unknown, isSent: boolean): void {
    console.error(problem);
    this.show(
      isSent
        ? 'Something went wrong in the app after your request was sent. Reload the page to check the result'
        : 'Something went wrong in the app. Try again',
    );
  }

  /** Call this for a form that can't be sent yet: each wrong field shows its error, and the page lists them. */
  showFormErrors(
    form: AbstractControl,
    findNextPerson: () => string | undefined = () => undefined,
  ): void {
    form.markAllAsTouched();
    this.findNextPerson.set(findNextPerson);
    this.formWithErrors.set(form);
  }

  clear(): void {
    this.messageLines.set([]);
    this.formWithErrors.set(null);
  }
}
