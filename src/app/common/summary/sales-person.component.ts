import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { map, Observable, of, switchMap } from 'rxjs';
import { assignTo } from '../assign-to';
import { LookupClient } from '../backend/lookup-client';
import { accepted, isUnclear, Outcome } from '../backend/outcome';
import { PolicyServicesClient, SalesPerson } from '../backend/policy-services-client';
import { QuoteFlags } from '../common.model';
import { formSignal } from '../fields/control-state';
import { STEP_ERROR } from '../fields/repeat-checks';
import { SearchSelectComponent } from '../fields/search-select.component';
import { textControl } from '../fields/text-control';
import { MessageComponent } from '../look/message.component';
import { SectionComponent } from '../look/section.component';
import { isPaid } from '../product/paid';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { SalesPersonSettings } from './sales-person-settings';
import { saveEntry } from './save-entry';
import { SummaryState } from './summary-state';

const STAYS_WHEN_PAID = 'The premium has been paid, so the sales person can no longer be changed';

/** Who has made or checked a sale at a bank: one of the list, or an employee known by their code. */
@Component({
  selector: 'ui-sales-person',
  imports: [MatButton, MessageComponent, SearchSelectComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (person().code || !isPaid()) {
      <ui-section heading="Sales person" hint="The colleague who checks this sale">
        @if (person().code) {
          <ui-message kind="ok">{{ personInWords(person()) }}</ui-message>
        }
        @if (!isPaid()) {
          <ui-search-select
            allowsOtherText
            label="Name or employee code (optional)"
            [options]="options()"
            [control]="form.controls.choice"
            (keydown.enter)="saveOnEnter($event, save)"
          />
          <button
            #save="matButton"
            matButton="outlined"
            type="button"
            disabledInteractive
            [disabled]="!typed()"
            (click)="typed() && saveData()"
          >
            Save the sales person
          </button>
        }
      </ui-section>
    }
  `,
})
export class SalesPersonComponent<R extends Pick<Partial<QuoteFlags>, 'isPaymentDone'>> {
  readonly record = input.required<OpenRecord<R>>();
  readonly settings = input.required<SalesPersonSettings<R>>();

  private readonly summary = inject(SummaryState);
  private readonly lookups = inject(LookupClient);
  private readonly messages = inject(MessageService);
  private readonly salesPersons = toSignal(
    inject(PolicyServicesClient)
      .getLgCodes()
      .pipe(map((outcome) => (outcome.ok ? outcome.value : []))),
    { initialValue: [] as readonly SalesPerson[] },
  );
  protected readonly form = new FormGroup({ choice: textControl() });
  protected readonly typed = formSignal(this.form, ({ value }) => value.choice?.trim() ?? '');
  protected readonly options = computed(() => this.salesPersons().map(personInWords));
  protected readonly isPaid = computed(() => isPaid(this.record().value()));
  protected readonly person = computed(() => this.settings().person(this.record().value()));
  protected readonly personInWords = personInWords;

  constructor() {
    this.form.controls.choice.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe((typed) =>
        this.summary.saveFirst.set(typed.trim() ? (next) => this.saveData(next) : undefined),
      );
  }

  /** As the button below. The page would take its next step, and send the customer a link or a code. */
  protected saveOnEnter(event: Event, button: MatButton): void {
    if (event.defaultPrevented || !this.typed()) return;
    event.preventDefault();
    button.focus(); // the field takes the entry as it is listed, and its list stays closed after that
    this.saveData();
  }

  /** The customer may have changed something meanwhile. */
  protected saveData(next = () => this.summary.refresh()): void {
    const { choice } = this.form.controls;
    this.record().request(
      {
        waiting: 'Saving the sales person',
        send: () =>
          this.find(choice.value.trim()).pipe(
            switchMap((found) => (found.ok ? this.save(found.value) : of(found))),
          ),
        accept: (record, saved) => void assignTo(record, saved as object),
        next: () => {
          choice.reset();
          next();
        },
        refused: () => {
          if (choice.invalid) this.messages.showFormErrors(this.form);
          else if (this.isPaid()) this.summary.refresh();
        },
      },
      this.form,
    );
  }

  private save(person: SalesPerson): Observable<Outcome<R>> {
    const { backEnd, enter } = this.settings();
    return saveEntry(this.record(), {
      enter: (record) => enter(record, person),
      save: (record) => backEnd.saveProposer(record),
      refusalWhenPaid: STAYS_WHEN_PAID,
    });
  }

  private find(choice: string): Observable<Outcome<SalesPerson>> {
    const listed = this.salesPersons().find((one) => personInWords(one) === choice);
    if (listed) return of(accepted(listed));
    return this.lookups.ruvivoLogin(choice).pipe(
      map((outcome) => {
        if (outcome.ok) return accepted({ code: choice, name: outcome.value.employeeName });
        if (isUnclear(outcome)) return outcome;
        this.form.controls.choice.setErrors({ [STEP_ERROR]: outcome.messages[0] });
        return { ...outcome, messages: [] };
      }),
    );
  }
}

function personInWords({ code, name }: Partial<SalesPerson>): string {
  return name ? `${name} (${code})` : `${code}`;
}
