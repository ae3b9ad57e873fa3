/*
 * Shows the saved sales person on the summary and, until the quote is paid, a field to enter
 * another one. The text in that field drives the rest: while it isn't blank, the button is enabled
 * and `saveEntriesCallback` in the shared `SummaryState` is set, so that a later step can save the
 * entry first. The button, Enter and the callback all end in `saveData`, which turns the text into
 * a person and then saves that person with `saveSummaryEntry`. A successful save empties the
 * field, which also clears the callback.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { map, Observable, of, switchMap } from 'rxjs';
import { assignKnownFields } from '../assign-to';
import { LookupClient } from '../backend/lookup-client';
import { acceptedOutcome, isUnclearOutcome, Outcome } from '../backend/outcome';
import { PolicyServicesClient, SalesPerson } from '../backend/policy-services-client';
import { QuoteFlags } from '../common.model';
import { createFormSignal } from '../fields/control-state';
import { STEP_ERROR } from '../fields/repeat-checks';
import { SearchSelectComponent } from '../fields/search-select.component';
import { textControl } from '../fields/text-control';
import { MessageComponent } from '../look/message.component';
import { SectionComponent } from '../look/section.component';
import { isPaid } from '../product/paid';
import { CurrentSale } from '../record/current-sale';
import { MessageService } from '../record/message.service';
import { SalesPersonSettings } from './sales-person-settings';
import { saveSummaryEntry } from './save-entry';
import { SummaryState } from './summary-state';

const SALES_PERSON_LOCKED_TEXT =
  'The premium has been paid, so the sales person can no longer be changed';

/** Asks which colleague checks a sale at a bank. The user selects a sales person or enters an employee code. */
@Component({
  selector: 'ui-sales-person',
  imports: [MatButton, MessageComponent, SearchSelectComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (savedSalesPerson().code || !isPaid()) {
      <ui-section heading="Sales person" hint="The colleague who checks this sale">
        @if (savedSalesPerson().code) {
          <ui-message kind="ok">{{ formatSalesPerson(savedSalesPerson()) }}</ui-message>
        }
        @if (!isPaid()) {
          <ui-search-select
            allowsOtherText
            label="Name or employee code (optional)"
            [options]="salesPersonOptions()"
            [control]="salesPersonForm.controls.nameOrCode"
            (keydown.enter)="saveSalesPersonOnEnter($event, save)"
          />
          <button
            #save="matButton"
            matButton="outlined"
            type="button"
            disabledInteractive
            [disabled]="!typedNameOrCode()"
            (click)="typedNameOrCode() && saveData()"
          >
            Save the sales person
          </button>
        }
      </ui-section>
    }
  `,
})
export class SalesPersonComponent<R extends Pick<Partial<QuoteFlags>, 'isPaymentDone'>> {
  readonly currentSale = input.required<CurrentSale<R>>();
  readonly salesPersonSettings = input.required<SalesPersonSettings<R>>();

  private readonly summaryState = inject(SummaryState);
  private readonly lookupClient = inject(LookupClient);
  private readonly messageService = inject(MessageService);
  /**
   * Empty until the reply arrives, and also if the request is refused. The user can still enter a
   * code then, because `findSalesPersonOrShowError` looks up whatever isn't in this list.
   */
  private readonly salesPersons = toSignal(
    inject(PolicyServicesClient)
      .getLgCodes()
      .pipe(map((outcome) => (outcome.ok ? outcome.value : []))),
    { initialValue: [] as readonly SalesPerson[] },
  );
  protected readonly salesPersonForm = new FormGroup({ nameOrCode: textControl() });
  /**
   * Trimmed, so that a text of spaces counts as no entry and neither the button nor Enter saves
   * it.
   */
  protected readonly typedNameOrCode = createFormSignal(
    this.salesPersonForm,
    ({ value }) => value.nameOrCode?.trim() ?? '',
  );
  /**
   * These labels, such as "Meena Rao (SF1)", are also what `findSalesPersonOrShowError` compares
   * the text with, so both must use the same format.
   */
  protected readonly salesPersonOptions = computed(() =>
    this.salesPersons().map(formatSalesPerson),
  );
  protected readonly isPaid = computed(() => isPaid(this.currentSale().value()));
  protected readonly savedSalesPerson = computed(() =>
    this.salesPersonSettings().getSalesPerson(this.currentSale().value()),
  );
  protected readonly formatSalesPerson = formatSalesPerson;

  constructor() {
    // Also runs when `saveData` resets the field, which removes the callback. `continueSale` is
    // passed on as `afterSave`, so a refused entry holds up the sale.
    this.salesPersonForm.controls.nameOrCode.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe((text) =>
        this.summaryState.saveEntriesCallback.set(
          text.trim() ? (continueSale) => this.saveData(continueSale) : undefined,
        ),
      );
  }

  /**
   * Saves the sales person when the user presses Enter. Otherwise, Enter would continue the sale, which may send the
   * customer a link or a code.
   */
  protected saveSalesPersonOnEnter(event: Event, saveButton: MatButton): void {
    // Leaves Enter alone if the key press has already been handled, or if there is nothing to
    // save.
    if (event.defaultPrevented || !this.typedNameOrCode()) return;
    event.preventDefault();
    saveButton.focus(); // when it loses the focus, the field completes the entry and closes its list
    // Must follow the change of focus, because it reads the completed text from the control.
    this.saveData();
  }

  /**
   * Saves the sales person, then calls `afterSave`. By default, `afterSave` refreshes the summary, because the customer
   * may have changed the quote.
   */
  protected saveData(afterSave = () => this.summaryState.refresh()): void {
    const { nameOrCode } = this.salesPersonForm.controls;
    this.currentSale().sendRequest(
      {
        busyText: 'Saving the sales person',
        // Nothing is saved unless a person was found: a failed lookup passes through as the
        // outcome of the whole request.
        send: () =>
          this.findSalesPersonOrShowError(nameOrCode.value.trim()).pipe(
            switchMap((personOutcome) =>
              personOutcome.ok ? this.saveSalesPerson(personOutcome.value) : of(personOutcome),
            ),
          ),
        // `savedRecord` is the changed copy from `saveSummaryEntry`, so the new sales person is
        // copied to the current record only after the save has succeeded.
        applyReply: (record, savedRecord) => void assignKnownFields(record, savedRecord as object),
        next: () => {
          // Comes before `afterSave`, so that the callback is already cleared when the sale
          // continues and the same entry isn't still waiting to be saved.
          nameOrCode.reset();
          afterSave();
        },
        // The field is invalid if the lookup has refused the code. Otherwise, the quote may turn
        // out to be paid, because saving loads the latest quote first; the refresh then brings the
        // summary up to date.
        onRefusal: () => {
          if (nameOrCode.invalid) this.messageService.showFormErrors(this.salesPersonForm);
          else if (this.isPaid()) this.summaryState.refresh();
        },
      },
      this.salesPersonForm,
    );
  }

  private saveSalesPerson(person: SalesPerson): Observable<Outcome<R>> {
    const { backEnd, applySalesPerson } = this.salesPersonSettings();
    return saveSummaryEntry(this.currentSale(), {
      applyEntry: (record) => applySalesPerson(record, person),
      save: (record) => backEnd.saveProposer(record),
      refusalTextWhenPaid: SALES_PERSON_LOCKED_TEXT,
    });
  }

  private findSalesPersonOrShowError(nameOrCode: string): Observable<Outcome<SalesPerson>> {
    // Only the full label matches. "SF1" alone doesn't match "Meena Rao (SF1)", so it is looked up
    // as an employee code.
    const listedPerson = this.salesPersons().find(
      (salesPerson) => formatSalesPerson(salesPerson) === nameOrCode,
    );
    if (listedPerson) return of(acceptedOutcome(listedPerson));
    return this.lookupClient.ruvivoLogin(nameOrCode).pipe(
      map((outcome) => {
        // The reply has only the name, so the code is the text that was entered: 204417 becomes `{
        // code: '204417', name: 'Anil Deshmukh' }`.
        if (outcome.ok)
          return acceptedOutcome({ code: nameOrCode, name: outcome.value.employeeName });
        // Passed on with its messages, and the field isn't marked as wrong.
        if (isUnclearOutcome(outcome)) return outcome;
        // Angular validates the control again when its value changes, which removes this error as
        // soon as the user edits the text.
        this.salesPersonForm.controls.nameOrCode.setErrors({ [STEP_ERROR]: outcome.messages[0] });
        // The field already shows the message, so it is removed here to avoid showing it twice.
        return { ...outcome, messages: [] };
      }),
    );
  }
}

/**
 * `code` must be set, which the template checks before it calls this. A person without a name is
 * shown by the code alone.
 */
function formatSalesPerson({ code, name }: Partial<SalesPerson>): string {
  return name ? `${name} (${code})` : `${code}`;
}
