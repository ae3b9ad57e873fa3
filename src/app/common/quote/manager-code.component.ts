import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  input,
  OnInit,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AsyncValidatorFn, FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { map, of, switchMap, timer } from 'rxjs';
import { LookupClient } from '../backend/lookup-client';
import { isUnanswered } from '../backend/outcome';
import { follow } from '../fields/control-state';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { UNANSWERED } from '../fields/unanswered';
import { filled } from '../fields/validators';
import { ModelDataService } from '../session/model-data.service';
import { PageModels } from '../session/page-models';

export type ManagerForm = ReturnType<typeof managerForm>;

export function managerForm() {
  return new FormGroup({ code: textControl(), name: textControl() });
}

/**
 * A partner bank's relationship manager. A code passes only once the bank has told whose it is. The last one is
 * offered, but never filled in: the sale would be booked to the wrong person.
 */
@Component({
  selector: 'ui-manager-code',
  imports: [MatButton, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    <ui-text label="Manager's code" [control]="fields.code" [hint]="name()" />
    @let known = last();
    @if (known && known.name !== name()) {
      <button matButton type="button" (click)="take(known)">
        Take {{ known.name }} ({{ known.code }}) again
      </button>
    }
  `,
})
export class ManagerCodeComponent implements OnInit {
  readonly form = input.required<ManagerForm>();

  private readonly lookups = inject(LookupClient);
  private readonly closed = inject(DestroyRef);
  private readonly injector = inject(Injector);
  private readonly place = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** The last code whose manager was told. */
  private settled = '';
  private readonly pages = inject(ModelDataService);
  /** For a sale that has none yet. */
  protected readonly last = signal<PageModels['lastManager'] | undefined>(undefined);
  protected readonly name = follow(this.form, ({ controls }) => controls.name.value);

  ngOnInit(): void {
    const { code, name } = this.form().controls;
    if (name.value) this.settled = code.value;
    if (!code.value) this.last.set(this.pages.getPageModel('lastManager'));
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
        this.pages.setPageModel('lastManager', { code, name: outcome.value });
        return null;
      }),
    );
  };

  protected take({ code, name }: PageModels['lastManager']): void {
    this.settle(code, name);
    this.form().controls.code.setValue(code);
    // The button is gone by then. The field tells whose code it has now.
    afterNextRender(() => this.place.querySelector('input')!.focus(), { injector: this.injector });
  }

  private settle(code: string, manager: string): void {
    this.settled = code;
    this.form().controls.name.setValue(manager);
  }
}
