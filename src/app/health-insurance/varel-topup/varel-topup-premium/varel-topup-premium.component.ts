import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormGroup } from '@angular/forms';
import { debounceTime } from 'rxjs';
import { DEDUCTIBLE } from '../../../../environments/insurer/benefits';
import { YesNo } from '../../../common/common.model';
import { askAfterYes } from '../../../common/fields/ask-after-yes';
import { ChoiceComponent } from '../../../common/fields/choice.component';
import { follow } from '../../../common/fields/control-state';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { filled } from '../../../common/fields/validators';
import { SectionComponent } from '../../../common/look/section.component';
import { CoveredComponent } from '../../../common/page/covered.component';
import { CoversComponent } from '../../../common/quote/covers.component';
import {
  ManagerCodeComponent,
  managerForm,
  neededOfCode,
} from '../../../common/quote/manager-code.component';
import { OtherPoliciesComponent } from '../../../common/quote/other-policies.component';
import {
  otherInsurancePolicyDetails,
  otherPoliciesForm,
} from '../../../common/quote/other-policies.form';
import { PriceDesk } from '../../../common/quote/price-desk';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { PricedSumComponent } from '../../../common/quote/priced-sum.component';
import { TermsComponent } from '../../../common/quote/terms.component';
import { OpenRecord } from '../../../common/record/open-record';
import { AutoRenewalComponent } from '../../shared/auto-renewal.component';
import { sumHint } from '../../shared/cover-type';
import { takingZone } from '../../shared/health-price';
import { addressQuote, missingForPrice } from '../../shared/price-screen';
import { EDITION, PRODUCT } from '../edition';
import { isOfGroupCompany } from '../varel-topup.model';
import { isOfBank, prepareForPrice, takePrice } from '../varel-topup.rules';
import { VarelTopupService } from '../varel-topup.service';
import { enter, entriesOf, PremiumEntries } from './premium.rules';

@Component({
  selector: 'app-varel-topup-premium',
  imports: [
    AutoRenewalComponent,
    ChoiceComponent,
    CoveredComponent,
    CoversComponent,
    ManagerCodeComponent,
    OtherPoliciesComponent,
    PricedSumComponent,
    PricePageComponent,
    SectionComponent,
    TermsComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="Choose the cover" pageLinks="covered" [desk]="desk">
      <ui-covered [product]="record.toRead()" />
      @if (edition.deductible.options(record.value()).length > 1) {
        <ui-priced-sum
          heading="Deductible"
          [hint]="deductibleHint"
          [desk]="desk"
          [choice]="edition.deductible"
        />
        <ui-priced-sum [hint]="sumHint(record.value())" [desk]="desk" [choice]="edition.sum" />
      }
      @if (desk.terms().length > 1) {
        <ui-terms [desk]="desk" />
      }
      <ui-covers [desk]="desk" [covers]="edition.covers" />

      <ui-section heading="Other policies">
        <ui-other-policies [form]="form.controls.others" />
      </ui-section>
      @if (asksManager) {
        <ui-section heading="Relationship manager">
          <ui-manager-code [form]="form.controls.manager" [optional]="!needsManager" />
          @if (form.controls.loan.enabled) {
            <ui-choice
              class="line"
              label="Does the customer have a loan with the bank?"
              [control]="form.controls.loan"
            />
            @if (hasLoan() === 'Yes') {
              <ui-text label="Loan number" [control]="form.controls.loanNumber" />
            }
          }
        </ui-section>
      }
      @if (isAtBank) {
        <app-auto-renewal [desk]="desk" />
      }
    </ui-price-page>
  `,
})
export default class VarelTopupPremiumComponent {
  private readonly topUp = inject(VarelTopupService);

  protected readonly edition = inject(EDITION);
  protected readonly deductibleHint = DEDUCTIBLE;
  protected readonly sumHint = sumHint;

  protected readonly record = new OpenRecord(inject(PRODUCT));
  private readonly isOfGroupCompany = isOfGroupCompany(this.record.value());
  protected readonly isAtBank = isOfBank(this.record.value());
  protected readonly asksManager = this.record.isBankUser();
  protected readonly needsManager = this.asksManager && this.edition.needsManager;
  protected readonly form = new FormGroup({
    others: otherPoliciesForm(),
    manager: managerForm([]),
    loan: textControl(),
    loanNumber: textControl(filled('Enter the loan number')),
  });
  protected readonly hasLoan = follow(this.form, ({ controls }) => controls.loan.value);
  protected readonly desk = new PriceDesk(this.record, {
    price: {
      waiting: 'Getting the prices',
      enter: (record, entries: PremiumEntries) => enter(record, entries, this.edition),
      prepare: prepareForPrice,
      send: (record) => this.topUp.calculatePremium(record),
      accept: takingZone(takePrice),
    },
    missing: missingForPrice,
    term: this.edition.term,
    form: this.form,
    sharesAfterForm: this.edition.sharesAfterForm,
    sharing: {
      address: addressQuote,
      ...this.edition.sharing(this.record.value(), this.topUp),
    },
    toGoOn: this.needsManager ? [neededOfCode(this.form.controls.manager)] : [],
    next: `${this.record.product.root}/insurer-details`,
  });

  constructor() {
    const { form, record } = this;
    if (this.isAtBank) record.change((copy) => (copy.autoRenewal ||= 'Yes'));
    if (!this.asksManager) form.controls.manager.disable();
    const asksForLoan = record.product.newRecord().isLoanApplicable !== undefined;
    if (!asksForLoan) form.controls.loan.disable();
    if (this.asksManager) askAfterYes(form.controls.loan, form.controls.loanNumber);
    else form.controls.loanNumber.disable(); // nor is it asked for
    // Their price is that of an employee anyhow.
    if (this.isOfGroupCompany) form.controls.others.controls.isEmployee.disable();
    form.setValue(record.draft(entriesOf(record.value()), form));
    if (this.desk.terms().some(({ price }) => !price)) this.desk.reprice(); // a saved quote has one price
    form.controls.others.valueChanges
      .pipe(debounceTime(400), takeUntilDestroyed())
      .subscribe(() => this.priceEmployee());
  }

  /** The insurer's own staff pay less, and see that once their number stands there. */
  private priceEmployee(): void {
    const { desk, record } = this;
    const { others } = this.form.getRawValue();
    const { employeeNumber, isEmployee } = others;
    const isOpen = !isEmployee || (isEmployee === 'Yes' && !employeeNumber);
    const { calculatePremiumData, insuredDetailsData } = record.value();
    const [known] = insuredDetailsData[0].otherInsurancePolicyDetails ?? [];
    // Whoever pauses while typing has been priced with a part of the number.
    const isWhole = isEmployee === 'No' || known?.employeeNumber === employeeNumber;
    const isPriced = calculatePremiumData.isKVEmployee === isEmployee && isWhole;
    const isGoingOn = record.priced() && !!record.busy(); // takes the answer along
    if (isOpen || isPriced || isGoingOn || desk.locked()) return;
    desk.change((copy) => {
      copy.calculatePremiumData.isKVEmployee = isEmployee as YesNo;
      copy.insuredDetailsData[0].otherInsurancePolicyDetails = otherInsurancePolicyDetails(others);
    });
  }
}
