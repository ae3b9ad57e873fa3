import { Injectable, signal } from '@angular/core';
import { AbstractControl } from '@angular/forms';

/** The message line of the page that is open. The page frame shows it, and empties it when it closes. */
@Injectable({ providedIn: 'root' })
export class MessageService {
  private readonly lines = signal<readonly string[]>([]);
  private readonly refusedForms = signal(0);
  /** Each message once; one that an earlier message contains is left out. */
  readonly messages = this.lines.asReadonly();
  /** Rises with every refused form, so that the page frame lists what has to be corrected. */
  readonly refusals = this.refusedForms.asReadonly();

  show(...messages: readonly string[]): void {
    for (const message of messages) {
      if (message && !this.lines().some((line) => line.includes(message))) {
        this.lines.update((lines) => [...lines, message]);
      }
    }
    if (messages.length) window.scrollTo(0, 0);
  }

  /** For a form that can't be sent yet: each wrong field shows its error, the page lists them. */
  refuse(form: AbstractControl): void {
    form.markAllAsTouched();
    this.refusedForms.update((count) => count + 1);
  }

  clear(): void {
    this.lines.set([]);
  }
}
