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
import { formSignal } from '../fields/control-state';
import { rupees } from '../fields/money';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { MessageComponent } from '../look/message.component';
import { PagerComponent } from '../look/pager.component';
import { SellerService } from '../session/seller.service';
import { OfflinePaymentRules } from '../summary/offline-payment-rules';
import { chooseReceipt, ChosenReceipt, receiptProblem } from './offline.rules';

export type ReceiptForm = FormGroup<{
  receiptNumber: FormControl<string>;
  balanceAmount: FormControl<number>;
  amount: FormControl<string>;
  premium: FormControl<number>;
}>;
type Row = Pick<Receipt, 'receiptNumber' | 'balanceAmount'>;

const PAGE_SIZE = 10;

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
    @if (searchOutcome(); as outcome) {
      @if (!outcome.ok) {
        <ui-message kind="error">{{ outcome.messages.join(', ') }}</ui-message>
        <button matButton="outlined" type="button" (click)="load(query().page)">Try again</button>
      } @else if (query().text && outcome.value.total > pageSize) {
        <p class="small soft">{{ outcome.value.total }} found. Enter more digits of the number</p>
      } @else if (outcome.value.total > pageSize) {
        <ui-pager [pages]="pages()" [page]="query().page" (pageChange)="openPage($event)" />
      } @else if (!outcome.value.receipts.length && (query().text || !isVisitor)) {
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
  readonly office = input.required<OfflinePaymentRules>();
  readonly premium = input.required<number>();
  readonly maxReceipts = input.required<number>();
  readonly noAmountMessage = input<string>();

  private readonly policies = inject(PolicyServicesClient);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly entries = formSignal(this.chosen, (chosen) => chosen.getRawValue());

  protected readonly isVisitor = !!inject(SellerService).visitor();
  protected readonly money = rupees;
  protected readonly pageSize = PAGE_SIZE;
  protected readonly search = textControl();
  protected readonly query = signal({ page: 1, text: '' });
  protected readonly refusal = signal({ receiptNumber: '', problem: '' });
  protected readonly searchOutcome = toSignal(
    toObservable(this.query).pipe(
      switchMap(({ page, text }) => {
        const first = text ? 0 : (page - 1) * PAGE_SIZE + 1;
        const last = text ? PAGE_SIZE : page * PAGE_SIZE;
        return this.policies.getAllReceipts(this.office(), first, last, text);
      }),
    ),
  );
  protected readonly pages = computed(() => {
    const found = this.searchOutcome();
    return found?.ok ? Math.ceil(found.value.total / PAGE_SIZE) : 1;
  });
  protected readonly rows = computed((): (Row & { amount?: FormControl<string> })[] => {
    const found = this.searchOutcome();
    const listed = found?.ok ? found.value.receipts : [];
    const isListed = ({ receiptNumber }: ChosenReceipt) =>
      listed.some((receipt) => receipt.receiptNumber === receiptNumber);
    const fromOtherPages = this.entries().filter((one) => !isListed(one));
    return [...fromOtherPages, ...listed].map(({ receiptNumber, balanceAmount }) => ({
      receiptNumber,
      balanceAmount,
      amount: this.formOf(receiptNumber)?.controls.amount,
    }));
  });

  constructor() {
    this.search.valueChanges
      .pipe(debounceTime(300), takeUntilDestroyed())
      .subscribe(() => this.load(1));
  }

  protected load(page: number): void {
    this.query.set({ page, text: this.search.value.trim() });
  }

  protected openPage(page: number): void {
    this.load(page);
    this.element.scrollIntoView();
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
    const choice = chooseReceipt(receipt, chosen.getRawValue(), premium, this.maxReceipts());
    if (choice.ok) {
      chosen.push(
        receiptForm({ ...receipt, amount: choice.value, premium }, this.noAmountMessage()),
      );
    } else this.refusal.set({ receiptNumber, problem: choice.messages.join(', ') });
    return choice.ok;
  }

  private formOf(receiptNumber: string): ReceiptForm | undefined {
    return this.chosen().controls.find((form) => form.value.receiptNumber === receiptNumber);
  }
}
