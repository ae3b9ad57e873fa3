import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { SUM_INSURED } from '../../../../environments/insurer/health';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { SectionComponent } from '../../../common/look/section.component';
import { CoveredComponent } from '../../../common/page/covered.component';
import { CoversComponent } from '../../../common/quote/covers.component';
import {
  ManagerCodeComponent,
  managerForm,
  neededOfCode,
} from '../../../common/quote/manager-code.component';
import { OtherPoliciesComponent } from '../../../common/quote/other-policies.component';
import { otherPoliciesForm } from '../../../common/quote/other-policies.form';
import { PriceDesk } from '../../../common/quote/price-desk';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { PricedChoiceComponent } from '../../../common/quote/priced-choice.component';
import { PricedSumComponent } from '../../../common/quote/priced-sum.component';
import { TermsComponent } from '../../../common/quote/terms.component';
import { OpenRecord } from '../../../common/record/open-record';
import { AutoRenewalComponent } from '../../shared/auto-renewal.component';
import { takingZone } from '../../shared/health-price';
import { TERM_WITH_DATES } from '../../shared/price-choices';
import { addressQuote, missingForPrice, openPrices, wouldShorten } from '../../shared/price-screen';
import { COVERS } from '../covers';
import { takePrice } from '../devazu.rules';
import { BACK_END, EDITION, PRODUCT } from '../edition';
import { payments, PLAN, SUM } from './choices';
import { enter, entriesOf, needsManager, prepareForPrice } from './premium.rules';
import { TopUpComponent } from './top-up.component';

@Component({
  selector: 'app-devazu-premium',
  imports: [
    AutoRenewalComponent,
    CoveredComponent,
    CoversComponent,
    ManagerCodeComponent,
    OtherPoliciesComponent,
    PolicyTermsComponent,
    PricedChoiceComponent,
    PricedSumComponent,
    PricePageComponent,
    SectionComponent,
    TermsComponent,
    TopUpComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="Choose the plan" pageLinks="covered, terms" [desk]="desk">
      <ui-priced-choice
        heading="Plan"
        hint="Supreme and Elite can be upgraded"
        [desk]="desk"
        [choice]="plan"
        [disabled]="desk.locked()"
      >
        <ui-covered [product]="record.product" />
        <ui-policy-terms [document]="record.product.terms!" />
      </ui-priced-choice>
      <ui-priced-sum [hint]="sumHint" [desk]="desk" [choice]="sum" />
      <ui-terms [desk]="desk" />
      <ui-covers [desk]="desk" [covers]="covers" />
      @if (edition.sellsTopUp) {
        <app-top-up [desk]="desk" />
      }
      <ui-priced-choice
        heading="Payments a year"
        [desk]="desk"
        [choice]="payments"
        [disabled]="desk.locked() && wouldShorten(record.value())"
      />

      <ui-section heading="Other policies">
        <ui-other-policies [form]="form.controls.others" />
      </ui-section>
      @if (needsManager) {
        <ui-section heading="Relationship manager">
          <ui-manager-code [form]="form.controls.manager" />
        </ui-section>
      }
      @if (asksRenewal) {
        <app-auto-renewal [desk]="desk" />
      }
    </ui-price-page>
  `,
})
export default class DevazuPremiumComponent {
  private readonly backEnd = inject(BACK_END);
  protected readonly sumHint = SUM_INSURED;
  protected readonly edition = inject(EDITION);

  protected readonly plan = PLAN;
  protected readonly sum = SUM;
  protected readonly covers = COVERS;
  protected readonly wouldShorten = wouldShorten;
  protected readonly payments = payments();

  protected readonly record = new OpenRecord(inject(PRODUCT));
  protected readonly asksRenewal = this.edition.asksRenewal && this.record.isBankUser();
  protected readonly form = new FormGroup({
    others: otherPoliciesForm(),
    manager: managerForm([]),
  });
  protected readonly needsManager = needsManager(this.record.value());
  protected readonly desk = new PriceDesk(this.record, {
    price: {
      waiting: 'Getting the prices',
      enter,
      prepare: prepareForPrice,
      send: (record) => this.backEnd.calculatePremium(record),
      accept: takingZone(takePrice),
    },
    missing: missingForPrice,
    term: TERM_WITH_DATES,
    form: this.form,
    sharesAfterForm: this.edition.sharesAfterForm,
    sharing: {
      address: addressQuote,
      document: {
        productName: 'devazu',
        ways: ['message', 'email', 'download'],
        takesStaff: true,
      },
      link: {
        backEnd: this.backEnd,
        proposal: (record) => ({
          premium: this.edition.linkedPremium(record),
          isOfflinePaymentDone: record.isOfflinePaymentDone,
        }),
      },
    },
    toGoOn: this.needsManager ? [neededOfCode(this.form.controls.manager)] : [],
    next: `${this.record.product.root}/insurer-details`,
  });

  constructor() {
    const { form, record } = this;
    if (!this.needsManager) form.controls.manager.disable();
    form.setValue(record.draft(entriesOf(record.value()), form));
    openPrices(this.desk, this.edition.asksRenewal);
  }
}
