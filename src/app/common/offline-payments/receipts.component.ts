/*
 * Lets a seller search and page through receipts, and tick the ones that pay the premium. Changing
 * the page or the search text sets the query signal, which triggers a request; the answer is then
 * merged with the chosen receipts into the rows on screen. The selection lives in a form array
 * that is passed in and changed in place, so its owner sees each tick and typed amount without an
 * output event. The default amounts and the limit on the number of receipts come from the offline
 * payment rules.
 */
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
import { createFormSignal } from '../fields/control-state';
import { formatRupees } from '../fields/money';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { MessageComponent } from '../look/message.component';
import { PagerComponent } from '../look/pager.component';
import { SellerService } from '../session/seller.service';
import { OfflinePaymentRules } from '../summary/offline-payment-rules';
import { ChosenReceipt, getAmountForNewReceipt, getReceiptAmountErrorText } from './offline.rules';

/**
 * Has the same fields as ChosenReceipt, so that the raw value of the form array can be passed
 * directly to the functions in offline.rules.
 */
export type ReceiptForm = FormGroup<{
  receiptNumber: FormControl<string>;
  balanceAmount: FormControl<number>;
  amount: FormControl<string>;
  premium: FormControl<number>;
}>;
type ReceiptRow = Pick<Receipt, 'receiptNumber' | 'balanceAmount'>;

/**
 * The requested rows, the page count and the template's choice between pager and hint all depend
 * on this number, so they have to share it.
 */
const PAGE_SIZE = 10;

/**
 * The validator compares the amount with the balance passed in here. Setting the balanceAmount
 * control later would not change the limit.
 */
export function createReceiptForm(
  { receiptNumber, balanceAmount, amount, premium }: ChosenReceipt,
  invalidAmountMessage?: string,
): ReceiptForm {
  const form = new FormGroup({
    receiptNumber: new FormControl(receiptNumber, { nonNullable: true }),
    balanceAmount: new FormControl(balanceAmount, { nonNullable: true }),
    amount: textControl(({ value }) => {
      // The error carries the whole message as its value, under the key "rule".
      const errorText = getReceiptAmountErrorText(value, balanceAmount, invalidAmountMessage);
      return errorText ? { rule: errorText } : null;
    }),
    premium: new FormControl(premium, { nonNullable: true }),
  });
  // The amount may be empty if other receipts already cover the premium. The control is then
  // invalid until the user types an amount or unticks the receipt.
  form.controls.amount.setValue(amount);
  return form;
}

/**
 * List of the seller's receipts. The chosen receipts are shown on every page of the list, each with an amount field.
 */
@Component({
  selector: 'ui-receipts',
  imports: [MatButton, MatCheckbox, MessageComponent, PagerComponent, TextComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-text
      label="Search by receipt number"
      [hint]="hasPartnerSession ? 'Enter the whole receipt number' : ''"
      [control]="searchControl"
      (keydown.enter)="$event.preventDefault()"
    />
    <ul>
      @for (row of receiptRows(); track row.receiptNumber) {
        <li [class.chosen]="row.amount" [attr.data-of]="row.receiptNumber">
          <mat-checkbox
            [checked]="!!row.amount"
            [disabled]="!row.amount && row.balanceAmount <= 0"
            (change)="$event.source.checked = toggleReceipt(row)"
          >
            <span>{{ row.receiptNumber }}</span>
            <span class="soft num">{{ formatRupees(row.balanceAmount) }} left</span>
          </mat-checkbox>
          @if (row.amount) {
            <ui-text label="Amount, ₹" format="amount" [control]="row.amount" />
          }
          @if (refusedReceipt().receiptNumber === row.receiptNumber) {
            <p class="error" role="alert">{{ refusedReceipt().problem }}</p>
          }
        </li>
      }
    </ul>
    @if (receiptsOutcome(); as outcome) {
      @if (!outcome.ok) {
        <ui-message kind="error">{{ outcome.messages.join(', ') }}</ui-message>
        <button matButton="outlined" type="button" (click)="loadReceiptPage(receiptQuery().page)">
          Try again
        </button>
      } @else if (receiptQuery().text && outcome.value.total > pageSize) {
        <p class="small soft">{{ outcome.value.total }} found. Enter more digits of the number</p>
      } @else if (outcome.value.total > pageSize) {
        <ui-pager
          [pageCount]="pageCount()"
          [page]="receiptQuery().page"
          (pageChange)="loadPageAndScrollToList($event)"
        />
      } @else if (!outcome.value.receipts.length && (receiptQuery().text || !hasPartnerSession)) {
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
  /**
   * Owned by the caller. Ticking and unticking adds and removes forms in this same array.
   */
  readonly chosenReceiptForms = input.required<FormArray<ReceiptForm>>();
  readonly paymentRules = input.required<OfflinePaymentRules>();
  /**
   * Read when a receipt is ticked. A later change of the premium doesn't adjust the amounts here.
   */
  readonly premium = input.required<number>();
  readonly maxReceipts = input.required<number>();
  readonly invalidAmountMessage = input<string>();

  private readonly policyServicesClient = inject(PolicyServicesClient);
  private readonly hostElement = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * Makes receiptRows recalculate when the form array changes. The array itself is not a signal,
   * so reading its controls alone would leave the rows stale after a tick.
   */
  private readonly chosenReceiptEntries = createFormSignal(
    this.chosenReceiptForms,
    (receiptForms) => receiptForms.getRawValue(),
  );

  protected readonly hasPartnerSession = !!inject(SellerService).getPartnerSession();
  protected readonly formatRupees = formatRupees;
  protected readonly pageSize = PAGE_SIZE;
  protected readonly searchControl = textControl();
  protected readonly receiptQuery = signal({ page: 1, text: '' });
  /**
   * Holds one refusal at a time, shown below the row with this number.
   */
  protected readonly refusedReceipt = signal({ receiptNumber: '', problem: '' });
  /**
   * Undefined until the first answer arrives. A newer query drops the answer to an older one, so a
   * slow response can't replace the results of a later search. While a request runs, the previous
   * outcome stays on screen. A change of paymentRules alone doesn't reload the list, as the
   * request just reads the value at that time.
   */
  protected readonly receiptsOutcome = toSignal(
    toObservable(this.receiptQuery).pipe(
      switchMap(({ page, text }) => {
        // Without search text, rows count from 1 and both ends are included: page 2 asks for 11 to
        // 20. A search sends 0 to 10 whatever the page, and the template asks for more digits
        // instead of showing a pager when more are found.
        const firstRow = text ? 0 : (page - 1) * PAGE_SIZE + 1;
        const lastRow = text ? PAGE_SIZE : page * PAGE_SIZE;
        return this.policyServicesClient.getAllReceipts(
          this.paymentRules(),
          firstRow,
          lastRow,
          text,
        );
      }),
    ),
  );
  /**
   * 25 receipts need 3 pages. Falls back to 1 while there is no successful outcome.
   */
  protected readonly pageCount = computed(() => {
    const outcome = this.receiptsOutcome();
    return outcome?.ok ? Math.ceil(outcome.value.total / PAGE_SIZE) : 1;
  });
  /**
   * Puts chosen receipts that aren't in the current results first, then the results. If A was
   * chosen on page 1, page 2 shows A above its own rows. Chosen receipts stay visible and editable
   * even if the request fails. A row with an amount control is shown as ticked.
   */
  protected readonly receiptRows = computed(
    (): (ReceiptRow & { amount?: FormControl<string> })[] => {
      const outcome = this.receiptsOutcome();
      const listedReceipts = outcome?.ok ? outcome.value.receipts : [];
      // Without this check, a chosen receipt in the current results would appear twice, and the
      // template's track key would no longer be unique.
      const isListed = ({ receiptNumber }: ChosenReceipt) =>
        listedReceipts.some((receipt) => receipt.receiptNumber === receiptNumber);
      const receiptsOnOtherPages = this.chosenReceiptEntries().filter((entry) => !isListed(entry));
      return [...receiptsOnOtherPages, ...listedReceipts].map(
        ({ receiptNumber, balanceAmount }) => ({
          receiptNumber,
          balanceAmount,
          amount: this.findReceiptForm(receiptNumber)?.controls.amount,
        }),
      );
    },
  );

  /**
   * Waits for a pause of 300 ms in typing before searching. A new text starts at page 1, because
   * the old page number belongs to other results.
   */
  constructor() {
    this.searchControl.valueChanges
      .pipe(debounceTime(300), takeUntilDestroyed())
      .subscribe(() => this.loadReceiptPage(1));
  }

  protected loadReceiptPage(page: number): void {
    // A new object counts as a change even if page and text are the same, which is what lets "Try
    // again" repeat a failed request.
    this.receiptQuery.set({ page, text: this.searchControl.value.trim() });
  }

  protected loadPageAndScrollToList(page: number): void {
    this.loadReceiptPage(page);
    this.hostElement.scrollIntoView();
  }

  /** Returns whether the receipt is now selected. */
  protected toggleReceipt(receipt: ReceiptRow): boolean {
    const { receiptNumber } = receipt;
    const receiptForms = this.chosenReceiptForms();
    const form = this.findReceiptForm(receiptNumber);
    // Any click on a checkbox clears the previous refusal, including one that belongs to another
    // row.
    this.refusedReceipt.set({ receiptNumber: '', problem: '' });
    if (form) {
      receiptForms.removeAt(receiptForms.controls.indexOf(form));
      return false;
    }
    // Stored with the amount, so that updateDefaultReceiptAmounts can later tell an amount filled
    // in by the app from a typed one.
    const premium = this.premium();
    // For a premium of 10000 with 4000 already entered for another receipt, this gives 6000, or
    // the balance if that is lower.
    const amountOutcome = getAmountForNewReceipt(
      receipt,
      receiptForms.getRawValue(),
      premium,
      this.maxReceipts(),
    );
    if (amountOutcome.ok) {
      receiptForms.push(
        createReceiptForm(
          { ...receipt, amount: amountOutcome.value, premium },
          this.invalidAmountMessage(),
        ),
      );
    } else this.refusedReceipt.set({ receiptNumber, problem: amountOutcome.messages.join(', ') });
    // The template writes this back to the checkbox. After a refusal the row still has no amount,
    // so the checked binding doesn't change and Angular would leave the tick in place.
    return amountOutcome.ok;
  }

  /**
   * Undefined means that the receipt isn't chosen. Receipts are matched by number, since the rows
   * are new objects after each recalculation.
   */
  private findReceiptForm(receiptNumber: string): ReceiptForm | undefined {
    return this.chosenReceiptForms().controls.find(
      (form) => form.value.receiptNumber === receiptNumber,
    );
  }
}
