import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { map, Observable, of, switchMap } from 'rxjs';
import { LookupClient } from '../backend/lookup-client';
import { accepted, Outcome } from '../backend/outcome';
import { PolicyServicesClient, SalesPerson } from '../backend/policy-services-client';
import { QuoteFlags } from '../common.model';
import { SearchSelectComponent } from '../fields/search-select.component';
import { textControl } from '../fields/text-control';
import { filled } from '../fields/validators';
import { MessageComponent } from '../look/message.component';
import { SectionComponent } from '../look/section.component';
import { OpenRecord } from '../record/open-record';
import { isPaid } from '../record/paid';
import { SalesPersonSettings } from './sales-person-settings';
import { saveEntry } from './save-entry';
import { SummaryState } from './summary-state';

const UNSAVED = 'Save the sales person first, or empty the field';
const PAID = 'The premium is paid, so the sales person stays as it is';

/** Who has made or checked a sale at a bank: one of the list, or an employee known by their code. */
@Component({
  selector: 'ui-sales-person',
  imports: [MatButton, MessageComponent, SearchSelectComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (person().code || !isPaid()) {
      <ui-section heading="Sales person">
        @if (person().code) {
          <ui-message kind="ok">{{ inWords(person()) }}</ui-message>
        }
        @if (!isPaid()) {
          <ui-search-select
            free
            label="Name or employee code (optional)"
            [options]="options()"
            [control]="form.controls.choice"
          />
          <button matButton="outlined" type="button" (click)="saveData()">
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
  private readonly listed = toSignal(
    inject(PolicyServicesClient)
      .getLgCodes()
      .pipe(map((outcome) => (outcome.ok ? outcome.value : []))),
    { initialValue: [] as readonly SalesPerson[] },
  );
  protected readonly form = new FormGroup({
    choice: textControl(filled('Choose a person, or enter a code')),
  });
  protected readonly options = computed(() => this.listed().map(inWords));
  protected readonly isPaid = computed(() => isPaid(this.record().value()));
  protected readonly person = computed(() => this.settings().person(this.record().value()));
  protected readonly inWords = inWords;

  constructor() {
    this.form.controls.choice.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe((typed) => this.summary.unsaved.set(typed.trim() && UNSAVED));
  }

  protected saveData(): void {
    const { choice } = this.form.controls;
    this.record().take(
      {
        waiting: 'Saving the sales person',
        send: () =>
          this.find(choice.value.trim()).pipe(
            switchMap((found) => (found.ok ? this.save(found.value) : of(found))),
          ),
        accept: (record, saved) => void Object.assign(record, saved),
        next: () => {
          choice.reset();
          this.summary.refresh(); // the customer may have changed something meanwhile
        },
        refused: () => {
          if (this.isPaid()) this.summary.refresh();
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
      whenPaid: PAID,
    });
  }

  private find(choice: string): Observable<Outcome<SalesPerson>> {
    const listed = this.listed().find((one) => inWords(one) === choice);
    if (listed) return of(accepted(listed));
    return this.lookups
      .ruvivoLogin(choice)
      .pipe(
        map((outcome) =>
          outcome.ok ? accepted({ code: choice, name: outcome.value.employeeName }) : outcome,
        ),
      );
  }
}

function inWords({ code, name }: Partial<SalesPerson>): string {
  return name ? `${name} (${code})` : `${code}`;
}
