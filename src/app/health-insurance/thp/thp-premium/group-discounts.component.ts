/*
 * Offers two discounts, one for employees of the group and one for its customers, and asks for the
 * company and number behind each. The answers live in two places: in the form from
 * `createGroupDiscountsForm`, which the parent passes in, and in the record, which changes when
 * the quote editor switches a `Cover` made by `createDiscountSwitch`. The details appear once the
 * record, not the form, says that the discount is on. The policy number of a customer is also
 * checked through the service, but the outcome only shows or hides a warning and doesn't block
 * anything here.
 */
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
import { acceptedOutcome } from '../../../common/backend/outcome';
import { enableOrClearDetailsByAnswer } from '../../../common/fields/enable-after-yes';
import { SelectComponent } from '../../../common/fields/select.component';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { required } from '../../../common/fields/validators';
import { FactsComponent } from '../../../common/look/facts.component';
import { MessageComponent } from '../../../common/look/message.component';
import { SectionComponent } from '../../../common/look/section.component';
import { CoverComponent } from '../../../common/quote/cover.component';
import { Cover } from '../../../common/quote/priced-choice';
import { QuoteEditor } from '../../../common/quote/quote-editor';
import { getTextForUser } from '../../../common/session/text-for-user';
import { joinTexts } from '../../../common/summary/facts';
import { createSwitchAccessors } from '../../shared/covers';
import { isBoughtByGroupEmployee, ThpPolicyModel } from '../thp.model';
import { ThpserviceService } from '../thp.service';

export type DiscountsForm = ReturnType<typeof createGroupDiscountsForm>;

/**
 * Builds the answers and their details with the links between them already in place, so a caller
 * doesn't have to connect them. The nesting matches the `discounts` part that
 * `getPriceScreenEntries` returns.
 */
export function createGroupDiscountsForm() {
  // `nonNullable` makes a reset return to "No" instead of null. A function creates the control
  // because each question needs its own instance.
  const createYesNoControl = () => new FormControl('No', { nonNullable: true });
  // Company and number are both required; only the message for a missing number differs between
  // the two discounts.
  const createCompanyForm = (missingNumberMessage: string) =>
    new FormGroup({
      company: textControl(required('Choose the company')),
      number: textControl(required(missingNumberMessage)),
    });
  const form = new FormGroup({
    isEmployee: createYesNoControl(),
    employee: createCompanyForm('Enter the employee code'),
    isCustomer: createYesNoControl(),
    customer: createCompanyForm('Enter the policy number'),
  });
  enableOrClearDetailsByAnswer(form.controls.isEmployee, form.controls.employee);
  enableOrClearDetailsByAnswer(form.controls.isCustomer, form.controls.customer);
  return form;
}

/**
 * Details that a discount switch can clear in the record. The customer's policy number isn't among
 * them: `applyPriceScreenEntries` writes that one from the form.
 */
type CompanyField = 'empGroupCompanyName' | 'employeeCode' | 'customerGroupCompanyName';

/** Switching the discount off also clears `companyFields`, such as the employee code. */
function createDiscountSwitch(
  field: 'isKVEmployee' | 'isKVCustomer',
  name: string,
  ...companyFields: CompanyField[]
): Cover<ThpPolicyModel> {
  // `isOn` is passed on as it is, while `setOn` is wrapped below to deal with the company fields
  // too.
  const { isOn, setOn } = createSwitchAccessors(field);
  return {
    name,
    getHint: () => '',
    isOn,
    // Switching on leaves the company fields as they are. Switching the employee discount off, for
    // example, clears both `empGroupCompanyName` and `employeeCode`, so the record doesn't keep an
    // employer for a discount that is no longer chosen.
    setOn: (record, isChosen) => {
      setOn(record, isChosen);
      // The loop's `field` hides the outer `field`, so the switch's own field isn't touched here.
      if (!isChosen) for (const field of companyFields) record[field] = '';
    },
  };
}

const UNCONFIRMED_CUSTOMER_WARNING =
  'Please Note: The proposer needs to be an existing customer of any Vudedev Group company to avail this discount. The accuracy of this given information will be checked before any claim settlement.';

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
    @let fields = discountsForm().controls;
    <ui-section heading="Vudedev group discounts">
      @if (employeeDiscountFact(); as fact) {
        <ui-facts [facts]="[fact]" />
      }
      <div>
        @if (!employeeDiscountFact()) {
          <ui-cover
            [name]="employeeDiscountLabel"
            coverHint="We will ask for the employee code"
            [price]="quoteEditor().formatCoverPrice(employeeDiscount)"
            [control]="fields.isEmployee"
            (valueChange)="quoteEditor().switchCover(employeeDiscount, $event)"
          >
            @if (employeeDiscount.isOn(quoteEditor().currentSale.value())) {
              <div class="fields">
                <ui-select
                  label="Employer"
                  [options]="groupCompanyNames"
                  [control]="fields.employee.controls.company"
                />
                <ui-text label="Employee code" [control]="fields.employee.controls.number" />
              </div>
            }
          </ui-cover>
        }
        <ui-cover
          [name]="customerDiscountLabel"
          coverHint="We will ask for the number of a policy with the group"
          [price]="quoteEditor().formatCoverPrice(customerDiscount)"
          [control]="fields.isCustomer"
          (valueChange)="quoteEditor().switchCover(customerDiscount, $event)"
        >
          @if (customerDiscount.isOn(quoteEditor().currentSale.value())) {
            <div class="fields">
              <ui-select
                label="Company"
                [options]="groupCompanyNames"
                [control]="fields.customer.controls.company"
              />
              <ui-text label="Policy number" [control]="fields.customer.controls.number" />
            </div>
            @if (isGroupCustomerUnconfirmed()) {
              <ui-message kind="warn">{{ unconfirmedCustomerWarning }}</ui-message>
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
  /**
   * The parent owns the editor and the form. This component changes the form through its controls
   * and the record through `switchCover`, so both have to belong to the same sale.
   */
  readonly quoteEditor = input.required<QuoteEditor<ThpPolicyModel>>();
  readonly discountsForm = input.required<DiscountsForm>();

  private readonly thpService = inject(ThpserviceService);
  private readonly destroyRef = inject(DestroyRef);
  /**
   * The keys of the configured companies serve as the options of both lists, the employer and the
   * customer's company.
   */
  protected readonly groupCompanyNames = Object.keys(environment.groupCompanies);
  protected readonly employeeDiscountLabel = `${getTextForUser('You work', 'The proposer works')} for the group`;
  protected readonly customerDiscountLabel = `${getTextForUser('You are', 'The proposer is')} a customer of the group`;
  /**
   * Has to stay below `employeeDiscountLabel`, which is read here while the fields are being
   * initialized.
   */
  protected readonly employeeDiscount = createDiscountSwitch(
    'isKVEmployee',
    this.employeeDiscountLabel,
    'empGroupCompanyName',
    'employeeCode',
  );
  protected readonly customerDiscount = createDiscountSwitch(
    'isKVCustomer',
    this.customerDiscountLabel,
    'customerGroupCompanyName',
  );
  protected readonly unconfirmedCustomerWarning = UNCONFIRMED_CUSTOMER_WARNING;
  /**
   * Starts as false, so no warning shows before the first check has an outcome. The template also
   * requires the customer discount to be on.
   */
  protected readonly isGroupCustomerUnconfirmed = signal(false);
  /** Shown instead of the question about the employee discount if the customer is known to be an employee. */
  protected readonly employeeDiscountFact = computed((): [string, string] | undefined => {
    // Reading the sale inside `computed` lets the fact follow later changes of the record, such as
    // an employer that becomes known.
    const record = this.quoteEditor().currentSale.value();
    const { employeeCode, empGroupCompanyName } = record;
    // The employer and the code share one row. If joining them gives an empty text, the row says
    // "Yes" instead of staying blank.
    return isBoughtByGroupEmployee(record)
      ? ['Employee discount', joinTexts([empGroupCompanyName, employeeCode]) || 'Yes']
      : undefined;
  });

  /**
   * The subscription starts here and not in the constructor, because Angular throws an error if a
   * required input is read before the parent has set it.
   */
  ngOnInit(): void {
    // `startWith` adds the number that the form already holds, so a restored number is checked
    // without any typing. It stands before `debounceTime`, so this first check waits 500 ms too.
    const { number: policyNumberControl } = this.discountsForm().controls.customer.controls;
    // A check starts after 500 ms without a change: typing "P1" and then "P12" within that time
    // sends one request, for "P12". `switchMap` drops the reply for an older number if a newer one
    // arrives, so a late reply can't set the wrong warning. An empty number sends no request and
    // counts as confirmed. A failed check warns just as a negative one does. `takeUntilDestroyed`
    // comes last so that it also ends a request in progress.
    policyNumberControl.valueChanges
      .pipe(
        startWith(policyNumberControl.value),
        debounceTime(500),
        distinctUntilChanged(),
        switchMap((policyNumber) =>
          policyNumber
            ? this.thpService.verifyPreviousPolicy(policyNumber.trim())
            : of(acceptedOutcome(true)),
        ),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((outcome) => this.isGroupCustomerUnconfirmed.set(!outcome.ok || !outcome.value));
  }
}
