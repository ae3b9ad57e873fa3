import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  inject,
  input,
  OnInit,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AsyncValidatorFn, FormControl, FormGroup } from '@angular/forms';
import { map, of, switchMap, timer } from 'rxjs';
import { LookupClient } from '../backend/lookup-client';
import { isUnanswered } from '../backend/outcome';
import { follow } from '../fields/control-state';
import { TextComponent } from '../fields/text.component';
import { UNANSWERED } from '../fields/unanswered';
import { filled } from '../fields/validators';

export type ManagerForm = ReturnType<typeof managerForm>;

export function managerForm() {
  const text = () => new FormControl('', { nonNullable: true });
  return new FormGroup({ code: text(), name: text() });
}

/** A partner bank's relationship manager. A code passes only once the bank has told whose it is. */
@Component({
  selector: 'ui-manager-code',
  imports: [TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    <ui-text label="Manager's code" [control]="fields.code" [hint]="name()" />
  `,
})
export class ManagerCodeComponent implements OnInit {
  readonly form = input.required<ManagerForm>();

  private readonly lookups = inject(LookupClient);
  private readonly closed = inject(DestroyRef);
  /** The last code whose manager was told. */
  private settled = '';
  protected readonly name = follow(this.form, ({ controls }) => controls.name.value);

  ngOnInit(): void {
    const { code, name } = this.form().controls;
    if (name.value) this.settled = code.value;
    code.addValidators(filled("Enter the manager's code"));
    code.addAsyncValidators(this.findManager);
    code.valueChanges.pipe(takeUntilDestroyed(this.closed)).subscribe((typed) => {
      if (typed !== this.settled) this.settle('', '');
    });
    code.updateValueAndValidity();
  }

  /** Whoever goes on at once waits for it. Without an answer, the next step asks again. */
  private readonly findManager: AsyncValidatorFn = ({ value }) => {
    const code = value as string;
    if (code === this.settled) return of(null);
    return timer(300).pipe(
      switchMap(() => this.lookups.verifyMangaerCode(code)),
      map((outcome) => {
        if (!outcome.ok) {
          const problem = outcome.messages[0] ?? 'No manager has this code';
          return { [isUnanswered(outcome) ? UNANSWERED : 'rule']: problem };
        }
        this.settle(code, outcome.value);
        return null;
      }),
    );
  };

  private settle(code: string, manager: string): void {
    this.settled = code;
    this.form().controls.name.setValue(manager);
  }
}
