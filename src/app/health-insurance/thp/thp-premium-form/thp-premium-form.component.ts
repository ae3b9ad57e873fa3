/*
 * Collects what a first THP quote needs: the fields of the shared premium form plus a cover type
 * and an optional last name. The extra controls live in `coverAndNameForm`, which the template,
 * the family check and `productFields` share. `formSettings` merges the shared price step, the
 * family rules and local callbacks into one object, and the template passes it to
 * `ui-premium-form` with the sale. Initializers run from top to bottom, so the service and
 * `coverAndNameForm` have to be declared above `formSettings`, which reads both while it is built.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { textControl } from '../../../common/fields/text-control';
import { TextComponent } from '../../../common/fields/text.component';
import { nameValidator } from '../../../common/fields/validators';
import { PolicyTermsComponent } from '../../../common/files/policy-terms.component';
import { BenefitsButtonComponent } from '../../../common/page/benefits-button.component';
import {
  PremiumFormComponent,
  PremiumFormSettings,
} from '../../../common/quote/premium-form.component';
import { withoutDotPlaceholder } from '../../../common/product/describe';
import { openSaleForFirstForm } from '../../../common/record/open-first-form';
import { ModelDataService } from '../../../common/session/model-data.service';
import { getTextForUser } from '../../../common/session/text-for-user';
import { SellerService } from '../../../common/session/seller.service';
import { FLOATER } from '../../shared/cover-type';
import { CoverTypeComponent } from '../../shared/cover-type.component';
import { createFirstPriceStep, readPremiumFormEntries } from '../../shared/first-price';
import { withReferralReasonReset } from '../../shared/health-price';
import { HEALTH_INSURED_SETTINGS } from '../../shared/health-people';
import { HealthPremium } from '../../shared/health-replies';
import { PLANS, SUMS_INSURED } from '../../shared/price-choices';
import { FAMILY_RULES } from '../family';
import { ThpPolicyModel } from '../thp.model';
import { THP } from '../thp.product';
import {
  getTesselCampaignCode,
  applyFirstFormEntries,
  setTermAndInstalmentFields,
  setSellerAndCampaignCode,
  TESSEL_SALE_SETTINGS,
  TesselEntries,
} from '../thp.rules';
import { ThpserviceService } from '../thp.service';

@Component({
  selector: 'app-thp-premium-form',
  imports: [
    CoverTypeComponent,
    BenefitsButtonComponent,
    MatButton,
    PolicyTermsComponent,
    PremiumFormComponent,
    RouterLink,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-premium-form [currentSale]="currentSale" [formSettings]="formSettings">
      <app-cover-type [coverTypeControl]="coverAndNameForm.controls.coverage" />
      @if (coverAndNameForm.controls.lastName.enabled) {
        <ui-text
          buyer
          [label]="lastNameLabel"
          hint="Your quotes will be listed under this name"
          [control]="coverAndNameForm.controls.lastName"
        />
      }
      <div links class="stack">
        <a matButton [routerLink]="currentSale.product.root + '/search-pending-quotes'"
          >Find a quote</a
        >
        <ui-benefits-button [product]="currentSale.product" />
        <ui-policy-terms [documentName]="currentSale.product.terms!" />
        <ui-policy-terms label="Key benefits" documentName="THP Key benefits.pdf" />
      </div>
    </ui-premium-form>
  `,
})
export default class ThpPremiumFormComponent {
  private readonly thpService = inject(ThpserviceService);
  private readonly sellerService = inject(SellerService);
  private readonly pageModels = inject(ModelDataService);
  /**
   * Read once at construction, so repeated runs of `prepareAndValidate` pass the same code.
   */
  private readonly campaignCode = getTesselCampaignCode();

  protected readonly lastNameLabel = `${getTextForUser('Your', "Customer's")} last name (optional)`;
  /**
   * If the constructor disables `lastName`, Angular leaves it out of the group's `value` and the
   * template stops showing it.
   */
  protected readonly coverAndNameForm = new FormGroup({
    coverage: textControl(),
    lastName: textControl(nameValidator),
  });
  protected readonly currentSale = openSaleForFirstForm(THP);
  /**
   * The order of the spreads matters: a key of `FAMILY_RULES` replaces the same key of the price
   * step, and the keys written out below replace both.
   */
  protected readonly formSettings: PremiumFormSettings<
    ThpPolicyModel,
    HealthPremium | undefined,
    TesselEntries
  > = {
    ...createFirstPriceStep(THP, this.thpService, {
      applyPrice: withReferralReasonReset(TESSEL_SALE_SETTINGS.applyPrice),
    }),
    ...FAMILY_RULES,
    plans: PLANS,
    sumsInsured: SUMS_INSURED,
    // The cover type comes from a control outside the validated one, so it is read at each check
    // instead of being captured when the settings are built. The text of the problem itself
    // becomes the error, under the key `rule`; null means that the family is accepted.
    familyValidator: ({ value }) => {
      const problemText = FAMILY_RULES.findFamilyProblem(
        value,
        this.coverAndNameForm.value.coverage,
      );
      return problemText ? { rule: problemText } : null;
    },
    readEntries: readPremiumFormEntries,
    productFields: {
      form: this.coverAndNameForm,
      // With one insured person or none, the cover type is `FLOATER` whatever the record holds.
      // From two people on, the recorded type counts, and `FLOATER` only replaces a null or
      // undefined one.
      getRecordedEntries: (record) => ({
        coverage:
          record.insuredDetailsData.length > 1
            ? (record.calculatePremiumData.coverageType ?? FLOATER)
            : FLOATER,
        lastName: withoutDotPlaceholder(record.proposerDetailsData.lastName),
      }),
    },
    getMembers: HEALTH_INSURED_SETTINGS.getInsuredPeople,
    applyEntries: applyFirstFormEntries,
    prepareAndValidate: (record) => {
      // A sale restored from storage keeps the seller, employee and campaign values it already
      // has. The term and instalment fields below are set in both cases.
      if (!this.currentSale.wasRestoredFromStorage) {
        const employeeFields = {
          employeeCode: this.pageModels.getPageModel('employeeCode'),
          employeegroupcompanyName: this.pageModels.getPageModel('employeegroupcompanyName'),
        };
        setSellerAndCampaignCode(record, this.sellerService, employeeFields, this.campaignCode);
      }
      setTermAndInstalmentFields(record);
      return [];
    },
  };

  constructor() {
    // Tested once, when the component is created: a date of birth recorded later doesn't hide the
    // field on a form that is already open.
    const { dateOfBirth } = this.currentSale.value().proposerDetailsData;
    if (dateOfBirth) this.coverAndNameForm.controls.lastName.disable(); // the proposer's form has the whole name
  }
}
