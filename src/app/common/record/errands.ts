import { DestroyRef, inject, signal } from '@angular/core';
import { Observable, tap } from 'rxjs';
import { Outcome } from '../backend/outcome';
import { MessageService } from './message.service';

/** What a page without a record has back ends do, one thing at a time. Create it in a field of the page. */
export class Errands {
  private readonly messages = inject(MessageService);
  private readonly page = inject(DestroyRef);
  /** What the user waits for. */
  readonly busy = signal('');
  /** What came of it. Where a back end says that, only its words tell whether it is good or bad. */
  readonly note = signal('');

  /** What was sent arrives also when the page closes, and then changes nothing. */
  run<T>(waiting: string, request: Observable<Outcome<T>>, then: (value: T) => void): void {
    if (this.busy()) return;
    this.forget();
    this.busy.set(waiting);
    const use = (outcome: Outcome<T>) => {
      if (this.page.destroyed) return;
      this.busy.set('');
      if (outcome.ok) then(outcome.value);
      else this.messages.show(...outcome.messages);
    };
    const fail = (problem: unknown) => {
      if (this.page.destroyed) return;
      this.busy.set('');
      this.messages.tellUnusable(problem);
    };
    request.pipe(tap(use)).subscribe({ error: fail });
  }

  /** Takes back what was said about the last one. */
  forget(): void {
    this.messages.clear();
    this.note.set('');
  }

  tell(text: string): void {
    this.note.set(text);
    window.scrollTo(0, 0);
  }
}
