import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  OnInit,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { distinctUntilChanged, EMPTY, startWith, switchMap, tap, timer } from 'rxjs';
import { LookupClient } from '../backend/lookup-client';
import { controlState } from '../fields/control-state';
import { TextComponent } from '../fields/text.component';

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
    <ui-text label="Manager's code" [control]="form().controls.code" [hint]="name() ?? ''" />
  `,
})
export class ManagerCodeComponent implements OnInit {
  readonly form = input.required<ManagerForm>();

  private readonly lookups = inject(LookupClient);
  private readonly closed = inject(DestroyRef);
  private problem = '';
  protected readonly name = controlState(
    computed(() => this.form().controls.name),
    computed(() => ''),
  ).value;

  ngOnInit(): void {
    const { code, name } = this.form().controls;
    code.setValidators([Validators.required, () => (name.value ? null : { rule: this.problem })]);
    code.valueChanges
      .pipe(
        startWith(code.value),
        distinctUntilChanged(),
        tap(() => this.judge('', 'The code is still being checked')),
        // An answer to an earlier code no longer counts once another one is being typed
        switchMap((value) =>
          value ? timer(300).pipe(switchMap(() => this.lookups.verifyMangaerCode(value))) : EMPTY,
        ),
        takeUntilDestroyed(this.closed),
      )
      .subscribe((outcome) =>
        outcome.ok
          ? this.judge(outcome.value, '')
          : this.judge('', outcome.messages[0] ?? 'No manager has this code'),
      );
  }

  private judge(manager: string, problem: string): void {
    const { code, name } = this.form().controls;
    this.problem = problem;
    name.setValue(manager);
    code.updateValueAndValidity();
  }
}
