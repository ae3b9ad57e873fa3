import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { map, Observable, of, switchMap } from 'rxjs';
import { LookupClient } from '../backend/lookup-client';
import { accepted, Outcome } from '../backend/outcome';
import { PolicyServicesClient, SalesPerson } from '../backend/policy-services-client';
import { ProductService } from '../backend/product.service';
import { QuoteFlags } from '../common.model';
import { SearchSelectComponent } from '../fields/search-select.component';
import { textControl } from '../fields/text-control';
import { filled } from '../fields/validators';
import { MessageComponent } from '../look/message.component';
import { SectionComponent } from '../look/section.component';
import { OpenRecord } from '../record/open-record';

export interface SalesPersonSettings<R> {
  backEnd: Pick<ProductService<R, unknown, unknown, unknown>, 'saveProposer'>;
  /** Who is on record; without a code, nobody. */
  person(record: R): Partial<SalesPerson>;
  enter(record: R, person: SalesPerson): void;
}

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
  protected readonly isPaid = computed(() => this.record().value().isPaymentDone === 'Yes');
  protected readonly person = computed(() => this.settings().person(this.record().value()));
  protected readonly inWords = inWords;

  protected saveData(): void {
    const { backEnd, enter } = this.settings();
    const { choice } = this.form.controls;
    this.record().take(
      {
        waiting: 'Saving the sales person',
        send: (record) =>
          this.find(choice.value.trim()).pipe(
            switchMap((found) => {
              if (!found.ok) return of(found);
              const changed = structuredClone(record);
              enter(changed, found.value);
              return backEnd.saveProposer(changed).pipe(map((saved) => (saved.ok ? found : saved)));
            }),
          ),
        accept: enter,
        next: () => choice.reset(),
      },
      this.form,
    );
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
