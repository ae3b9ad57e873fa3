import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { SectionComponent } from '../../../common/look/section.component';
import { CoversComponent } from '../../../common/quote/covers.component';
import { ManagerCodeComponent, managerForm } from '../../../common/quote/manager-code.component';
import {
  OtherPoliciesComponent,
  otherPoliciesForm,
} from '../../../common/quote/other-policies.component';
import { PriceDesk } from '../../../common/quote/price-desk';
import { PricePageComponent } from '../../../common/quote/price-page.component';
import { PricedSumComponent } from '../../../common/quote/priced-sum.component';
import { TermsComponent } from '../../../common/quote/terms.component';
import { OpenRecord } from '../../../common/record/open-record';
import { TERM_WITH_DATES } from '../../shared/price-choices';
import { linkRequest } from '../../shared/price-screen';
import { COVERS } from '../covers';
import { VAREL_TOPUP } from '../varel-topup.model';
import { isOfGroupCompany, prepareForPrice, takePremium } from '../varel-topup.rules';
import { VarelTopupService } from '../varel-topup.service';
import { DEDUCTIBLE, enter, entriesOf, SUM } from './premium.rules';

@Component({
  selector: 'app-varel-topup-premium',
  imports: [
    CoversComponent,
    ManagerCodeComponent,
    OtherPoliciesComponent,
    PricedSumComponent,
    PricePageComponent,
    SectionComponent,
    TermsComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-price-page title="Choose the cover" [desk]="desk">
      <ui-priced-sum
        heading="Deductible"
        hint="What you, or another policy, pay of a year's bills before this plan pays"
        [desk]="desk"
        [choice]="deductible"
      />
      <ui-priced-sum hint="The most that is paid out in a year" [desk]="desk" [choice]="sum" />
      <ui-terms [desk]="desk" />
      <ui-covers [desk]="desk" [covers]="covers" />

      <ui-section heading="Other policies">
        <ui-other-policies [form]="form.controls.others" />
      </ui-section>
      @if (needsManager) {
        <ui-section heading="Relationship manager">
          <ui-manager-code [form]="form.controls.manager" />
        </ui-section>
      }
    </ui-price-page>
  `,
})
export default class VarelTopupPremiumComponent {
  private readonly topUp = inject(VarelTopupService);

  protected readonly deductible = DEDUCTIBLE;
  protected readonly sum = SUM;
  protected readonly covers = COVERS;

  protected readonly record = new OpenRecord(VAREL_TOPUP);
  private readonly isOfGroupCompany = isOfGroupCompany(this.record.value());
  protected readonly needsManager = this.record.isBankUser();
  protected readonly form = new FormGroup({ others: otherPoliciesForm(), manager: managerForm() });
  protected readonly desk = new PriceDesk(this.record, {
    price: {
      waiting: 'Getting the prices',
      enter,
      prepare: prepareForPrice,
      send: (record) => this.topUp.calculatePremium(record),
      accept: takePremium,
    },
    term: TERM_WITH_DATES,
    form: this.form,
    sharing: {
      address: ({ proposerDetailsData: proposer }, { name, mobile, email }) =>
        Object.assign(proposer, { firstName: name, mobileNumber: mobile, emailId: email }),
      document: { productName: 'vtu', ways: ['message', 'email', 'download'] },
      ...(this.isOfGroupCompany && {
        link: {
          send: (record) =>
            this.topUp.saveGProposerDetails(linkRequest(record, this.record.premium())),
        },
      }),
    },
    next: `${VAREL_TOPUP.root}/insurer-details`,
  });

  constructor() {
    const { form, record } = this;
    if (!this.needsManager) form.controls.manager.disable();
    // Their price is that of an employee anyhow.
    if (this.isOfGroupCompany) form.controls.others.controls.isEmployee.disable();
    form.setValue(record.draft(entriesOf(record.value()), form));
    if (record.value().premiumQuoteDetails.length < 3) this.desk.reprice(); // a saved quote has one price
  }
}
