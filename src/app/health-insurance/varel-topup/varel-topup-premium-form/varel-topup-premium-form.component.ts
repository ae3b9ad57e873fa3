/*
 * Collects the family, deductible and cover type for the first price of a top-up policy. The
 * options depend on who sells, so the component first makes a copy of the record with the current
 * seller in it and derives the terms, deductibles and sums insured from that copy. The sale's own
 * record gets its seller later, in `prepareAndValidate`, by the same rule. The settings object
 * then carries the entries both ways: from the record into the shared form, and back through
 * `applyFirstFormEntries`.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { DEDUCTIBLE_HINT } from '../../../../environments/insurer/benefits';
import { formatRupeesShort } from '../../../common/fields/money';
import { SelectComponent } from '../../../common/fields/select.component';
import { textControl } from '../../../common/fields/text-control';
import { required } from '../../../common/fields/validators';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { SectionComponent } from '../../../common/look/section.component';
import { BenefitsButtonComponent } from '../../../common/page/benefits-button.component';
import {
  PremiumFormComponent,
  PremiumFormSettings,
} from '../../../common/quote/premium-form.component';
import { findMemberWithBirthDateMismatch } from '../../../common/proposal/insured.rules';
import { openSaleForFirstForm } from '../../../common/record/open-first-form';
import { SellerService } from '../../../common/session/seller.service';
import { FLOATER } from '../../shared/cover-type';
import { CoverTypeComponent } from '../../shared/cover-type.component';
import { createFirstPriceStep, readPremiumFormEntries } from '../../shared/first-price';
import { HEALTH_INSURED_SETTINGS } from '../../shared/health-people';
import { HealthPremium } from '../../shared/health-replies';
import { TOP_UP_EDITION, TOP_UP_PRODUCT } from '../edition';
import { VarelTopUpPolicyModel } from '../varel-topup.model';
import { TopUpEntries, applyFirstFormEntries, setPriceRequestDefaults } from '../varel-topup.rules';
import { VarelTopupService } from '../varel-topup.service';

@Component({
  selector: 'app-varel-topup-premium-form',
  imports: [
    CoverTypeComponent,
    BenefitsButtonComponent,
    MatButton,
    PolicyTermsComponent,
    PremiumFormComponent,
    RouterLink,
    SectionComponent,
    SelectComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-premium-form [currentSale]="currentSale" [formSettings]="formSettings">
      @if (deductibleOptions.length > 1) {
        <ui-section heading="Deductible" [hint]="deductibleHint">
          <ui-select
            label="Deductible"
            [options]="deductibleOptions"
            [control]="coverForm.controls.deductible"
          />
        </ui-section>
      }
      @if (topUpEdition.asksForCoverType) {
        <app-cover-type [coverTypeControl]="coverForm.controls.coverage" />
      }
      <div links class="stack">
        <a matButton routerLink="../search-pending-quotes">Find a quote</a>
        <ui-benefits-button [product]="productWithTermsAndOffers" />
        <ui-policy-terms [documentName]="productWithTermsAndOffers.terms!" />
        @if (topUpEdition.brochureFile; as brochure) {
          <ui-policy-terms label="About this plan" [documentName]="brochure" />
        }
      </div>
    </ui-premium-form>
  `,
})
export default class VarelTopupPremiumFormComponent {
  private readonly varelTopUpService = inject(VarelTopupService);
  private readonly sellerService = inject(SellerService);

  protected readonly topUpEdition = inject(TOP_UP_EDITION);
  protected readonly deductibleHint = DEDUCTIBLE_HINT;
  /**
   * These controls are outside the shared form's own fields and reach it through `productFields`.
   */
  protected readonly coverForm = new FormGroup({
    deductible: textControl(required('Choose the deductible')),
    coverage: textControl(),
  });
  protected readonly currentSale = openSaleForFirstForm(inject(TOP_UP_PRODUCT));
  /**
   * Has to come after the sale, the seller service and the edition, because the method uses all
   * three while the fields are being initialized.
   */
  private readonly recordWithSeller = this.createRecordWithSeller();
  /**
   * Terms and offers replace product fields of the same name. A product without `termsAndOffers`
   * gives undefined here, and spreading that adds nothing.
   */
  protected readonly productWithTermsAndOffers = {
    ...this.currentSale.product,
    ...this.currentSale.product.termsAndOffers?.(this.recordWithSeller),
  };
  /**
   * The values are strings because the control holds text: a sum of 300000 becomes the value
   * "300000". The template shows the choice from two options up, and a single option still reaches
   * the control through `getRecordedEntries`.
   */
  protected readonly deductibleOptions = this.topUpEdition.deductibleChoice
    .options(this.recordWithSeller)
    .map((sum) => ({ value: String(sum), label: formatRupeesShort(sum) }));
  protected readonly formSettings: PremiumFormSettings<
    VarelTopUpPolicyModel,
    HealthPremium | undefined,
    TopUpEntries
  > = {
    ...createFirstPriceStep(this.currentSale.product, this.varelTopUpService, this.topUpEdition),
    ...this.topUpEdition.familyRules,
    sumsInsured: this.topUpEdition.sumInsuredChoice.options(this.recordWithSeller),
    // The cover type is in another form than the validated value, so it is read from there each
    // time the validator runs. The text of the problem becomes the `rule` error, and null means
    // that the family is valid.
    familyValidator: ({ value }) => {
      const problemText = this.topUpEdition.familyRules.findFamilyProblem(
        value,
        this.coverForm.value.coverage,
      );
      return problemText ? { rule: problemText } : null;
    },
    readEntries: (record) => {
      const { elderMemberDob } = record.calculatePremiumData;
      // Matters only if the record has no birth date of the eldest: `||` also skips an empty
      // string, then the date of the member found here is used, and without one the field starts
      // empty.
      const eldest = findMemberWithBirthDateMismatch(record.insuredDetailsData, elderMemberDob);
      return {
        ...readPremiumFormEntries(record),
        birthDate: elderMemberDob || (eldest?.dateOfBirth ?? ''), // quotes of employees omit it
        plan: '',
      };
    },
    productFields: {
      form: this.coverForm,
      // A recorded deductible of 0 is kept, because `??` replaces only a missing one, with the
      // first option. One insured person gets `FLOATER` whatever the record says. Two people get
      // the recorded cover type, or `FLOATER` if there is none.
      getRecordedEntries: ({ calculatePremiumData, insuredDetailsData }) => {
        const { coverageType, deductibleAmount } = calculatePremiumData;
        return {
          deductible: String(deductibleAmount ?? this.deductibleOptions[0].value),
          coverage: insuredDetailsData.length > 1 ? (coverageType ?? FLOATER) : FLOATER,
        };
      },
    },
    getMembers: HEALTH_INSURED_SETTINGS.getInsuredPeople,
    applyEntries: (record, entries) => applyFirstFormEntries(record, entries, this.topUpEdition),
    // Sets the seller in the record that is sent, since the copy made for the options isn't. The
    // empty list means that there are no further errors to show.
    prepareAndValidate: (record) => {
      this.setSellerIfAllowed(record);
      setPriceRequestDefaults(record);
      return [];
    },
  };

  /**
   * Returns a copy of the record with the current seller. The form's options depend on the seller, but a new record has
   * no seller until the first price.
   */
  private createRecordWithSeller(): VarelTopUpPolicyModel {
    // The deep copy keeps the seller out of the sale's record while the page is only being opened.
    const record = structuredClone(this.currentSale.value());
    this.setSellerIfAllowed(record);
    return record;
  }

  /**
   * Writes the current seller into the record, because a seller who continues a quote takes it over. In a partner's
   * session, quotes of other agents keep their agent.
   */
  private setSellerIfAllowed(record: VarelTopUpPolicyModel): void {
    // If the quote can't be taken over, the record is left untouched, so its agent stays the
    // seller.
    const { agentId } = record.authenticationData;
    if (this.sellerService.canTakeOverQuoteOf(agentId))
      this.topUpEdition.setSeller(record, this.sellerService);
  }
}
