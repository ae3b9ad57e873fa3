/*
 * Shows up to two checkboxes about a proposal form on paper, and saves the answer in the sale's
 * record. Ticking the first box only sets a local signal, which reveals the second. Ticking the
 * second prices and saves the record with the answer "Yes", after which the record itself keeps
 * both boxes ticked. Unticking the first box of a signed form saves "No" through the same method.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, model } from '@angular/core';
import { MatCheckbox, MatCheckboxChange } from '@angular/material/checkbox';
import { Observable, of, switchMap } from 'rxjs';
import { assignKnownFields } from '../../common/assign-to';
import { Outcome } from '../../common/backend/outcome';
import { ProductService } from '../../common/backend/product.service';
import { isPaid } from '../../common/product/paid';
import { CurrentSale } from '../../common/record/current-sale';
import { ProofsService } from '../../common/saved-quote/proofs.service';
import { saveSummaryEntry } from '../../common/summary/save-entry';
import { SummaryState } from '../../common/summary/summary-state';
import { HomePolicyRecord } from './home.model';

const PAID_MESSAGE =
  'The premium has been paid, so you can no longer change how the signed form is sent';

/** Checkboxes for sellers who send the signed proposal form on paper instead of uploading it. */
@Component({
  selector: 'app-summary-operations',
  imports: [MatCheckbox],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <mat-checkbox [checked]="willFormBeSentOnPaper()" (change)="checktheBox($event)">
      The signed form will be sent to the insurer's operations team on paper, not as a file
    </mat-checkbox>
    @if (willFormBeSentOnPaper()) {
      <mat-checkbox [checked]="isPaperFormSigned()" (change)="checkBoxchecked($event)">
        The form has been filled in and signed
      </mat-checkbox>
    }
  `,
  styles: `
    mat-checkbox {
      display: block;
    }
  `,
})
export class SummaryOperationsComponent<R extends HomePolicyRecord> {
  readonly currentSale = input.required<CurrentSale<R>>();
  readonly proposalBackEnd =
    input.required<
      Pick<ProductService<R, unknown, unknown, R>, 'calculatePremium' | 'saveProposer'>
    >();
  /** Whether the proposal form will be sent on paper, but hasn't been signed yet. */
  readonly isSignaturePending = model(false);

  private readonly proofsService = inject(ProofsService);
  private readonly summaryState = inject(SummaryState);
  /**
   * Only "Yes" counts as signed, so a missing answer leaves the box empty.
   */
  protected readonly isPaperFormSigned = computed(
    () => this.currentSale().value().submitproposaltoOperations === 'Yes',
  );
  protected readonly willFormBeSentOnPaper = computed(
    () => this.isSignaturePending() || this.isPaperFormSigned(),
  );

  /**
   * Nothing is sent while the form is unsigned. If "Yes" is already stored, clearing this box has
   * to withdraw it on the back end too, so the change goes through checkBoxchecked.
   */
  protected checktheBox(change: MatCheckboxChange): void {
    if (this.isPaperFormSigned()) this.checkBoxchecked(change);
    else this.isSignaturePending.set(change.checked);
  }

  protected checkBoxchecked({ checked, source }: MatCheckboxChange): void {
    const submitproposaltoOperations = checked ? 'Yes' : 'No';
    this.currentSale().sendRequest({
      busyText: 'Saving the proposal',
      send: () =>
        saveSummaryEntry(this.currentSale(), {
          applyEntry: (record) =>
            assignKnownFields(record as HomePolicyRecord, { submitproposaltoOperations }),
          save: (record) => this.priceAndSaveRecord(record),
          refusalTextWhenPaid: PAID_MESSAGE,
        }),
      applyReply: (record, savedRecord) => {
        assignKnownFields(record, savedRecord as object);
        // Proof of consent is stored only for a signed form. Taking the answer back stores none.
        if (checked)
          this.proofsService.storeConsentProofs(
            this.currentSale().product.quoteId(record),
            'paper',
          );
        // From here on, the record's answer alone decides which boxes are ticked.
        this.isSignaturePending.set(false);
      },
      next: () => this.summaryState.refresh(),
      onRefusal: () => {
        // The checkbox has already switched itself, but the signal it is bound to hasn't changed,
        // so Angular wouldn't set it back. Toggling restores the old state.
        source.toggle();
        // If the record turns out to be paid, the summary is refreshed after a refusal too.
        if (isPaid(this.currentSale().value())) this.summaryState.refresh();
      },
    });
  }

  /**
   * Asks for a price first. If that is refused, the refusal becomes the result and the proposer
   * isn't saved.
   */
  private priceAndSaveRecord(record: R): Observable<Outcome<unknown>> {
    return this.proposalBackEnd()
      .calculatePremium(record)
      .pipe(
        switchMap((priceOutcome) =>
          priceOutcome.ok ? this.proposalBackEnd().saveProposer(record) : of(priceOutcome),
        ),
      );
  }
}
