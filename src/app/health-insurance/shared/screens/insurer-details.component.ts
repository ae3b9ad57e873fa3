/*
 * Collects the details of the insured people and requests a price for them. The form settings
 * combine the shared health settings with the product's own, and the product's `applyPrice`
 * handles the reply. Access to the price screen decides how the price is requested, and the prices
 * in the reply decide which screen follows. Fields are initialized from top to bottom, so each
 * must stay below the fields that its initializer reads.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { assignKnownFields } from '../../../common/assign-to';
import { MessageComponent } from '../../../common/look/message.component';
import { BenefitsButtonComponent } from '../../../common/page/benefits-button.component';
import {
  InsuredFormComponent,
  InsuredFormSettings,
} from '../../../common/proposal/insured-form.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { Globals } from '../../../common/session/globals';
import { SellerService } from '../../../common/session/seller.service';
import { requestPriceAllowingUnavailableTerm } from '../first-price';
import { HEALTH_INSURED_SETTINGS } from '../health-people';
import { getPolicyOverlapWarning } from '../health-price';
import { HealthPremium } from '../health-replies';
import { BACK_END, PRODUCT, SALE_SETTINGS } from '../health-sale-settings';
import { HealthPolicyRecord } from '../health.model';
import { WELLNESS } from '../wellness';

@Component({
  selector: 'app-insurer-details',
  imports: [BenefitsButtonComponent, InsuredFormComponent, MessageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-insured-form [currentSale]="currentSale" [formSettings]="formSettings">
      @if (getPolicyOverlapWarning(currentSale.value()); as text) {
        <ui-message top kind="warn">{{ text }}</ui-message>
      }
      <ng-template #below let-person>
        @if (person.form.controls.wellness) {
          <ui-benefits-button [product]="productWithWellnessOnly" />
        }
      </ng-template>
    </ui-insured-form>
  `,
})
export default class InsurerDetailsComponent {
  private readonly healthBackEnd = inject(BACK_END);
  private readonly saleSettings = inject(SALE_SETTINGS);

  /**
   * Templates can only call members of the class, so the imported function is exposed here.
   */
  protected readonly getPolicyOverlapWarning = getPolicyOverlapWarning;
  protected readonly currentSale = new CurrentSale(inject(PRODUCT));
  private readonly priceScreenAddress = `${this.currentSale.product.root}/${this.currentSale.product.priceScreen}`;
  /** Whether the user can choose another term on the price screen. Customers with a link can't open it. */
  private readonly canOpenPriceScreen = inject(SellerService).canOpenAddress(
    this.priceScreenAddress,
  );
  /** Limits the benefits dialog to the wellness benefit, the only cover that this screen asks about. */
  protected readonly productWithWellnessOnly = {
    name: this.currentSale.product.name,
    offers: [WELLNESS],
  };
  /**
   * Later entries win: the product's settings replace shared ones of the same name, and the
   * entries below replace both.
   */
  protected readonly formSettings: InsuredFormSettings<HealthPolicyRecord, HealthPremium> = {
    ...HEALTH_INSURED_SETTINGS,
    ...this.saleSettings.insuredSettings,
    // People are matched by position, so the form must return them in the record's order.
    applyInsuredPeople: ({ insuredDetailsData: members }, people) =>
      members.forEach((member, index) => assignKnownFields(member, people[index])),
    occupations: inject(Globals).Devazu_MasterOccupationsList,
    busyText: 'Getting the price',
    // A user who can't open the price screen couldn't choose another term there, so this user's
    // request doesn't allow for an unavailable term.
    send: (record) =>
      this.canOpenPriceScreen
        ? requestPriceAllowingUnavailableTerm(this.currentSale.product, this.healthBackEnd, record)
        : this.healthBackEnd.calculatePremium(record),
    applyReply: (record, premium) => this.saleSettings.applyPrice(record, premium),
    // An empty price list leads to the price screen, where the user can choose another term.
    next: (_, { prices }) =>
      prices.length
        ? `${this.currentSale.product.root}/medical-questions`
        : this.priceScreenAddress,
  };
}
