import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  OnInit,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import { debounceTime, distinctUntilChanged, of, startWith, switchMap } from 'rxjs';
import { environment } from '../../../../environments/environment';
import { accepted } from '../../../common/backend/outcome';
import { askAfterYes } from '../../../common/fields/ask-after-yes';
import { SelectComponent } from '../../../common/fields/select.component';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { filled } from '../../../common/fields/validators';
import { FactsComponent } from '../../../common/look/facts.component';
import { MessageComponent } from '../../../common/look/message.component';
import { SectionComponent } from '../../../common/look/section.component';
import { CoverComponent } from '../../../common/quote/cover.component';
import { PriceDesk } from '../../../common/quote/price-desk';
import { Cover } from '../../../common/quote/priced-choice';
import { toReader } from '../../../common/session/reader';
import { joined } from '../../../common/summary/facts';
import { switchOf } from '../../shared/covers';
import { isEmployee, ThpPolicyModel } from '../thp.model';
import { ThpserviceService } from '../thp.service';

export type DiscountsForm = ReturnType<typeof discountsForm>;

export function discountsForm() {
  const answer = () => new FormControl('No', { nonNullable: true });
  const tie = (missing: string) =>
    new FormGroup({
      company: textControl(filled('Choose the company')),
      number: textControl(filled(missing)),
    });
  const form = new FormGroup({
    isEmployee: answer(),
    employee: tie('Enter the employee code'),
    isCustomer: answer(),
    customer: tie('Enter the policy number'),
  });
  askAfterYes(form.controls.isEmployee, form.controls.employee);
  askAfterYes(form.controls.isCustomer, form.controls.customer);
  return form;
}

type Tie = 'empGroupCompanyName' | 'employeeCode' | 'customerGroupCompanyName';

/** Without the discount the record doesn't keep on what it rested either. */
function discount(
  field: 'isKVEmployee' | 'isKVCustomer',
  name: string,
  ...ties: Tie[]
): Cover<ThpPolicyModel> {
  const { isOn, turn } = switchOf(field);
  return {
    name,
    note: () => '',
    isOn,
    turn: (record, on) => {
      turn(record, on);
      if (!on) for (const tie of ties) record[tie] = '';
    },
  };
}

const UNCONFIRMED =
  'Please Note: The proposer needs to be an existing customer of any Vudedev Group company to avail this discount. The accuracy of this given information will be checked before any claim settlement.';

/** Whoever works for the insurer's group, or is its customer already, pays less. */
@Component({
  selector: 'app-group-discounts',
  imports: [
    CoverComponent,
    FactsComponent,
    MessageComponent,
    SectionComponent,
    SelectComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @let fields = form().controls;
    <ui-section heading="Vudedev group discounts">
      @if (knownEmployee(); as fact) {
        <ui-facts [facts]="[fact]" />
      }
      <div>
        @if (!knownEmployee()) {
          <ui-cover
            [name]="works"
            note="We will ask for the employee code"
            [price]="desk().addedBy(employee)"
            [control]="fields.isEmployee"
            (valueChange)="desk().turn(employee, $event)"
          >
            @if (employee.isOn(desk().record.value())) {
              <div class="fields">
                <ui-select
                  label="Employer"
                  [options]="companies"
                  [control]="fields.employee.controls.company"
                />
                <ui-text label="Employee code" [control]="fields.employee.controls.number" />
              </div>
            }
          </ui-cover>
        }
        <ui-cover
          [name]="buys"
          note="We will ask for the number of a policy with the group"
          [price]="desk().addedBy(customer)"
          [control]="fields.isCustomer"
          (valueChange)="desk().turn(customer, $event)"
        >
          @if (customer.isOn(desk().record.value())) {
            <div class="fields">
              <ui-select
                label="Company"
                [options]="companies"
                [control]="fields.customer.controls.company"
              />
              <ui-text label="Policy number" [control]="fields.customer.controls.number" />
            </div>
            @if (isUnconfirmed()) {
              <ui-message kind="warn">{{ unconfirmed }}</ui-message>
            }
          }
        </ui-cover>
      </div>
    </ui-section>
  `,
  styles: `
    :host {
      display: contents;
    }
    ui-message {
      display: block;
      margin-block-start: 12px;
    }
  `,
})
export class GroupDiscountsComponent implements OnInit {
  readonly desk = input.required<PriceDesk<ThpPolicyModel>>();
  readonly form = input.required<DiscountsForm>();

  private readonly thp = inject(ThpserviceService);
  private readonly closed = inject(DestroyRef);
  protected readonly companies = Object.keys(environment.groupCompanies);
  protected readonly works = `${toReader('You work', 'The proposer works')} for the group`;
  protected readonly buys = `${toReader('You are', 'The proposer is')} a customer of the group`;
  protected readonly employee = discount(
    'isKVEmployee',
    this.works,
    'empGroupCompanyName',
    'employeeCode',
  );
  protected readonly customer = discount('isKVCustomer', this.buys, 'customerGroupCompanyName');
  protected readonly unconfirmed = UNCONFIRMED;
  protected readonly isUnconfirmed = signal(false);
  /** Whoever came in as one is not asked again. */
  protected readonly knownEmployee = computed((): [string, string] | undefined => {
    const record = this.desk().record.value();
    const { employeeCode, empGroupCompanyName } = record;
    return isEmployee(record)
      ? ['Employee discount', joined([empGroupCompanyName, employeeCode]) || 'Yes']
      : undefined;
  });

  ngOnInit(): void {
    const { number } = this.form().controls.customer.controls;
    number.valueChanges
      .pipe(
        startWith(number.value),
        debounceTime(500),
        distinctUntilChanged(),
        switchMap((typed) =>
          typed ? this.thp.verifyPreviousPolicy(typed.trim()) : of(accepted(true)),
        ),
        takeUntilDestroyed(this.closed),
      )
      .subscribe((outcome) => this.isUnconfirmed.set(!outcome.ok || !outcome.value));
  }
}
