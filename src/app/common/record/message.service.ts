import { computed, Injectable, signal } from '@angular/core';
import { AbstractControl } from '@angular/forms';

/** The message line of the page that is open. The page frame shows it, and empties it when it closes. */
@Injectable({ providedIn: 'root' })
export class MessageService {
  private readonly messageLines = signal<readonly string[]>([]);
  private readonly formWithErrors = signal<AbstractControl | null>(null, { equal: () => false });
  /** Each message once; one that an earlier message contains is left out. */
  readonly messages = this.messageLines.asReadonly();
  /** Until the next attempt. The page frame lists what has to be corrected in it. */
  readonly invalidForm = this.formWithErrors.asReadonly();
  private readonly findNextPerson = signal<() => string | undefined>(() => undefined);
  /** Whose turn it is after that, where only a part of the entries was looked at. */
  readonly nextPerson = computed(() => this.findNextPerson()());

  show(...messages: readonly string[]): void {
    for (const message of messages) {
      if (message && !this.messageLines().some((line) => line.includes(message))) {
        this.messageLines.update((lines) => [...lines, message]);
      }
    }
    if (messages.some((message) => message)) window.scrollTo(0, 0);
  }

  /** For an answer that came, but fails while it is used. */
  showUnreadableReply(error: unknown): void {
    console.warn(error);
    this.show("We could not read the insurer's reply. Try again");
  }

  /**
   * For an error in the app itself. `isSent`: the request went out before the error, so it may have worked, and repeating it
   * could send a link or a cheque twice.
   */
  showAppError(problem: unknown, isSent: boolean): void {
    console.error(problem);
    this.show(
      isSent
        ? 'Something went wrong in the app after your request was sent. Reload the page to check the result'
        : 'Something went wrong in the app. Try again',
    );
  }

  /** For a form that can't be sent yet: each wrong field shows its error, the page lists them. */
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
