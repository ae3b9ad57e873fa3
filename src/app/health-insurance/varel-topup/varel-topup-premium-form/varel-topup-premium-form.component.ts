import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { DEDUCTIBLE } from '../../../../environments/insurer/benefits';
import { rupeesInWords } from '../../../common/fields/money';
import { SelectComponent } from '../../../common/fields/select.component';
import { textControl } from '../../../common/fields/text-control';
import { filled } from '../../../common/fields/validators';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { SectionComponent } from '../../../common/look/section.component';
import { CoveredComponent } from '../../../common/page/covered.component';
import {
  PremiumFormComponent,
  PremiumFormSettings,
} from '../../../common/quote/premium-form.component';
import { misfitOf } from '../../../common/proposal/insured.rules';
import { openFirst } from '../../../common/record/open-first';
import { SellerService } from '../../../common/session/seller.service';
import { FLOATER } from '../../shared/cover-type';
import { CoverTypeComponent } from '../../shared/cover-type.component';
import { firstPrice, firstPriceEntries } from '../../shared/first-price';
import { HEALTH_PEOPLE } from '../../shared/health-people';
import { HealthPremium } from '../../shared/health-replies';
import { EDITION, PRODUCT } from '../edition';
import { VarelTopUpPolicyModel } from '../varel-topup.model';
import { CoverEntries, enterFirstPrice, prepareForPrice } from '../varel-topup.rules';
import { VarelTopupService } from '../varel-topup.service';

@Component({
  selector: 'app-varel-topup-premium-form',
  imports: [
    CoverTypeComponent,
    CoveredComponent,
    MatButton,
    PolicyTermsComponent,
    PremiumFormComponent,
    RouterLink,
    SectionComponent,
    SelectComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-premium-form [record]="record" [settings]="settings">
      @if (deductibles.length > 1) {
        <ui-section heading="Deductible" [hint]="deductibleHint">
          <ui-select
            label="Deductible"
            [options]="deductibles"
            [control]="form.controls.deductible"
          />
        </ui-section>
      }
      @if (edition.asksCoverType) {
        <app-cover-type [control]="form.controls.coverage" />
      }
      <div links class="stack">
        <a matButton routerLink="../search-pending-quotes">Find a quote</a>
        <ui-covered [product]="toRead" />
        <ui-policy-terms [document]="toRead.terms!" />
        @if (edition.brochure; as brochure) {
          <ui-policy-terms label="About this plan" [document]="brochure" />
        }
      </div>
    </ui-premium-form>
  `,
})
export default class VarelTopupPremiumFormComponent {
  private readonly topUp = inject(VarelTopupService);
  private readonly seller = inject(SellerService);

  protected readonly edition = inject(EDITION);
  protected readonly deductibleHint = DEDUCTIBLE;
  protected readonly form = new FormGroup({
    deductible: textControl(filled('Choose the deductible')),
    coverage: textControl(),
  });
  protected readonly record = openFirst(inject(PRODUCT));
  private readonly quote = this.soldHere();
  protected readonly toRead = {
    ...this.record.product,
    ...this.record.product.toRead?.(this.quote),
  };
  protected readonly deductibles = this.edition.deductible
    .options(this.quote)
    .map((sum) => ({ value: String(sum), label: rupeesInWords(sum) }));
  protected readonly settings: PremiumFormSettings<
    VarelTopUpPolicyModel,
    HealthPremium | undefined,
    CoverEntries
  > = {
    ...firstPrice(this.record.product, this.topUp, this.edition),
    ...this.edition.family,
    sumsInsured: this.edition.sum.options(this.quote),
    familyRule: ({ value }) => {
      const problem = this.edition.family.problem(value, this.form.value.coverage);
      return problem ? { rule: problem } : null;
    },
    entries: (record) => {
      const { elderMemberDob } = record.calculatePremiumData;
      const eldest = misfitOf(record.insuredDetailsData, elderMemberDob);
      return {
        ...firstPriceEntries(record),
        birthDate: elderMemberDob || (eldest?.dateOfBirth ?? ''), // employees' quotes tell none
        plan: '',
      };
    },
    own: {
      form: this.form,
      entries: ({ calculatePremiumData, insuredDetailsData }) => {
        const { coverageType, deductibleAmount } = calculatePremiumData;
        return {
          deductible: String(deductibleAmount ?? this.deductibles[0].value),
          coverage: insuredDetailsData.length > 1 ? (coverageType ?? FLOATER) : FLOATER,
        };
      },
    },
    members: HEALTH_PEOPLE.entries,
    enter: (record, entries) => enterFirstPrice(record, entries, this.edition),
    prepare: (record) => {
      this.markSeller(record);
      return prepareForPrice(record);
    },
  };

  /** What can be chosen depends on the seller, whom a new record tells only from the first price on. */
  private soldHere(): VarelTopUpPolicyModel {
    const record = structuredClone(this.record.value());
    this.markSeller(record);
    return record;
  }

  /** Whoever goes on with a quote sells it from then on. Some only help, and leave it to its agent. */
  private markSeller(record: VarelTopUpPolicyModel): void {
    const { agentId } = record.authenticationData;
    if (this.seller.takesOver(agentId)) this.edition.stampSeller(record, this.seller);
  }
}
