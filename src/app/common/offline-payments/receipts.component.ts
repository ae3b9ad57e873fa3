import {
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  signal,
} from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormArray, FormControl, FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { debounceTime, switchMap } from 'rxjs';
import { PolicyServicesClient } from '../backend/policy-services-client';
import { Receipt } from '../common.model';
import { follow } from '../fields/control-state';
import { rupees } from '../fields/money';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { MessageComponent } from '../look/message.component';
import { PagerComponent } from '../look/pager.component';
import { SellerService } from '../session/seller.service';
import { OfflineWays } from '../summary/offline-ways';
import { chooseReceipt, ChosenReceipt, receiptProblem } from './offline.rules';

export type ReceiptForm = FormGroup<{
  receiptNumber: FormControl<string>;
  balanceAmount: FormControl<number>;
  amount: FormControl<string>;
  premium: FormControl<number>;
}>;
type Row = Pick<Receipt, 'receiptNumber' | 'balanceAmount'>;

const PAGE = 10;

export function receiptForm(
  { receiptNumber, balanceAmount, amount, premium }: ChosenReceipt,
  noAmount?: string,
): ReceiptForm {
  const form = new FormGroup({
    receiptNumber: new FormControl(receiptNumber, { nonNullable: true }),
    balanceAmount: new FormControl(balanceAmount, { nonNullable: true }),
    amount: textControl(({ value }) => {
      const problem = receiptProblem(value, balanceAmount, noAmount);
      return problem ? { rule: problem } : null;
    }),
    premium: new FormControl(premium, { nonNullable: true }),
  });
  form.controls.amount.setValue(amount);
  return form;
}

/** The seller's receipts. The chosen ones stay in sight on every page, each with its amount. */
@Component({
  selector: 'ui-receipts',
  imports: [MatButton, MatCheckbox, MessageComponent, PagerComponent, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-text
      label="Search by receipt number"
      [hint]="isVisitor ? 'Enter the whole receipt number' : ''"
      [control]="search"
      (keydown.enter)="$event.preventDefault()"
    />
    <ul>
      @for (row of rows(); track row.receiptNumber) {
        <li [class.chosen]="row.amount" [attr.data-of]="row.receiptNumber">
          <mat-checkbox
            [checked]="!!row.amount"
            [disabled]="!row.amount && row.balanceAmount <= 0"
            (change)="$event.source.checked = toggle(row)"
          >
            <span>{{ row.receiptNumber }}</span>
            <span class="soft num">{{ money(row.balanceAmount) }} left</span>
          </mat-checkbox>
          @if (row.amount) {
            <ui-text label="Amount, ₹" only="amount" [control]="row.amount" />
          }
          @if (refusal().receiptNumber === row.receiptNumber) {
            <p class="error" role="alert">{{ refusal().problem }}</p>
          }
        </li>
      }
    </ul>
    @if (found(); as outcome) {
      @if (!outcome.ok) {
        <ui-message kind="error">{{ outcome.messages.join(', ') }}</ui-message>
        <button matButton="outlined" type="button" (click)="show(asked().page)">Try again</button>
      } @else if (asked().text && outcome.value.total > size) {
        <p class="small soft">{{ outcome.value.total }} found. Enter more digits of the number</p>
      } @else if (outcome.value.total > size) {
        <ui-pager [pages]="pages()" [page]="asked().page" (pageChange)="turnTo($event)" />
      } @else if (!outcome.value.receipts.length && (asked().text || !isVisitor)) {
        <p role="status">no Results Found</p>
      }
    }
  `,
  host: { class: 'stack' },
  styles: `
    ul {
      display: grid;
      gap: 10px;
    }
    li {
      display: grid;
      padding: 7px 15px;
      background: var(--panel);
      border: 1px solid var(--edge);
      border-radius: var(--round);
    }
    .chosen {
      padding: 6px 14px 14px;
      background: var(--tint);
      border: 2px solid var(--accent);
      --mat-checkbox-label-text-weight: 600;
    }
    :host ::ng-deep .mdc-form-field {
      display: flex;
    }
    :host ::ng-deep .mdc-label {
      flex: 1;
      display: flex;
      justify-content: space-between;
      gap: 12px;
    }
    .error {
      color: var(--error);
      font-size: 0.875rem;
      font-weight: 600;
      padding-block-end: 6px;
    }
  `,
})
export class ReceiptsComponent {
  readonly chosen = input.required<FormArray<ReceiptForm>>();
  readonly ways = input.required<OfflineWays>();
  readonly premium = input.required<number>();
  readonly most = input.required<number>();
  readonly noAmount = input<string>();

  private readonly policies = inject(PolicyServicesClient);
  private readonly list = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly entries = follow(this.chosen, (chosen) => chosen.getRawValue());

  protected readonly isVisitor = !!inject(SellerService).visitor();
  protected readonly money = rupees;
  protected readonly size = PAGE;
  protected readonly search = textControl();
  protected readonly asked = signal({ page: 1, text: '' });
  protected readonly refusal = signal({ receiptNumber: '', problem: '' });
  protected readonly found = toSignal(
    toObservable(this.asked).pipe(
      switchMap(({ page, text }) => {
        const first = text ? 0 : (page - 1) * PAGE + 1;
        const last = text ? PAGE : page * PAGE;
        return this.policies.getAllReceipts(this.ways(), first, last, text);
      }),
    ),
  );
  protected readonly pages = computed(() => {
    const found = this.found();
    return found?.ok ? Math.ceil(found.value.total / PAGE) : 1;
  });
  protected readonly rows = computed((): (Row & { amount?: FormControl<string> })[] => {
    const found = this.found();
    const listed = found?.ok ? found.value.receipts : [];
    const isListed = ({ receiptNumber }: ChosenReceipt) =>
      listed.some((receipt) => receipt.receiptNumber === receiptNumber);
    const fromElsewhere = this.entries().filter((one) => !isListed(one));
    return [...fromElsewhere, ...listed].map(({ receiptNumber, balanceAmount }) => ({
      receiptNumber,
      balanceAmount,
      amount: this.formOf(receiptNumber)?.controls.amount,
    }));
  });

  constructor() {
    this.search.valueChanges
      .pipe(debounceTime(300), takeUntilDestroyed())
      .subscribe(() => this.show(1));
  }

  protected show(page: number): void {
    this.asked.set({ page, text: this.search.value.trim() });
  }

  protected turnTo(page: number): void {
    this.show(page);
    this.list.scrollIntoView();
  }

  /** Whether the receipt is chosen now. */
  protected toggle(receipt: Row): boolean {
    const { receiptNumber } = receipt;
    const chosen = this.chosen();
    const form = this.formOf(receiptNumber);
    this.refusal.set({ receiptNumber: '', problem: '' });
    if (form) {
      chosen.removeAt(chosen.controls.indexOf(form));
      return false;
    }
    const premium = this.premium();
    const choice = chooseReceipt(receipt, chosen.getRawValue(), premium, this.most());
    if (choice.ok) {
      chosen.push(receiptForm({ ...receipt, amount: choice.value, premium }, this.noAmount()));
    } else this.refusal.set({ receiptNumber, problem: choice.messages.join(', ') });
    return choice.ok;
  }

  private formOf(receiptNumber: string): ReceiptForm | undefined {
    return this.chosen().controls.find((form) => form.value.receiptNumber === receiptNumber);
  }
}
