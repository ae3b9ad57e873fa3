import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { rupeesInWords } from '../../../common/fields/money';
import { SelectComponent } from '../../../common/fields/select.component';
import { textControl } from '../../../common/fields/text-control';
import { filled } from '../../../common/fields/validators';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { SectionComponent } from '../../../common/look/section.component';
import {
  PremiumFormComponent,
  PremiumFormSettings,
} from '../../../common/quote/premium-form.component';
import { OpenRecord } from '../../../common/record/open-record';
import { SellerService } from '../../../common/session/seller.service';
import { familyProblem, FLOATER } from '../../shared/cover-type';
import { CoverTypeComponent } from '../../shared/cover-type.component';
import { firstPriceEntries } from '../../shared/first-price';
import { HealthPremium } from '../../shared/health-replies';
import { CLOSEST_FAMILY } from '../../shared/health.model';
import { TOP_UP } from '../../shared/sold-along';
import { DEDUCTIBLES, VAREL_TOPUP, VarelTopUpPolicyModel } from '../varel-topup.model';
import {
  CoverEntries,
  enterFirstPrice,
  prepareForPrice,
  stampSeller,
  takePremium,
} from '../varel-topup.rules';
import { VarelTopupService } from '../varel-topup.service';

@Component({
  selector: 'app-varel-topup-premium-form',
  imports: [
    CoverTypeComponent,
    MatButton,
    PolicyTermsComponent,
    PremiumFormComponent,
    RouterLink,
    SectionComponent,
    SelectComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-premium-form [record]="record" [settings]="settings" [own]="form">
      <ui-section
        heading="Deductible"
        hint="What you, or another policy, pay of a year's bills before this plan pays"
      >
        <ui-select
          label="Deductible"
          [options]="deductibles"
          [control]="form.controls.deductible"
        />
      </ui-section>
      <app-cover-type [control]="form.controls.coverage" />
      <div links class="stack">
        <a matButton routerLink="../search-pending-quotes">Find a quote</a>
        <ui-policy-terms
          label="What the plan is for"
          document="Varel Top Up Health Insurance Plan Brochure_2.pdf"
        />
      </div>
    </ui-premium-form>
  `,
})
export default class VarelTopupPremiumFormComponent {
  private readonly topUp = inject(VarelTopupService);
  private readonly seller = inject(SellerService);

  protected readonly deductibles = DEDUCTIBLES.map((sum) => ({
    value: String(sum),
    label: rupeesInWords(sum),
  }));
  protected readonly form = new FormGroup({
    deductible: textControl(filled('Choose the deductible')),
    coverage: textControl(),
  });
  protected readonly record = new OpenRecord(
    VAREL_TOPUP,
    inject(ActivatedRoute).snapshot.queryParamMap.get('status') === 'new',
  );
  protected readonly settings: PremiumFormSettings<
    VarelTopUpPolicyModel,
    HealthPremium,
    CoverEntries
  > = {
    relations: [...CLOSEST_FAMILY, 'Others'],
    maxChildren: 4,
    sumsInsured: TOP_UP.sums,
    familyRule: ({ value }) => {
      const problem = this.form.value.coverage === FLOATER && familyProblem(value, /in Law|Others/);
      return problem ? { rule: problem } : null;
    },
    entries: (record) => {
      const { coverageType, deductibleAmount } = record.calculatePremiumData;
      return {
        ...firstPriceEntries(record),
        plan: '',
        own: {
          deductible: String(deductibleAmount ?? DEDUCTIBLES[0]),
          coverage: record.insuredDetailsData.length > 1 ? coverageType! : FLOATER,
        },
      };
    },
    waiting: 'Getting the prices',
    enter: enterFirstPrice,
    prepare: (record) => {
      if (!this.record.wasStored) stampSeller(record, this.seller);
      record.authenticationData = this.seller.auth() ?? {};
      return prepareForPrice(record);
    },
    send: (record) => this.topUp.calculatePremium(record),
    accept: takePremium,
    next: () => `${VAREL_TOPUP.root}/varel-topup-premium`,
  };
}
