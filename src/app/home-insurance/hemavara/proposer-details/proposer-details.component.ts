/*
 * Connects the shared proposer page to Hemavara. The page gets the current sale and two functions:
 * one saves the proposer through the Hemavara service, the other checks a PAN through the policy
 * services.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PolicyServicesClient } from '../../../common/backend/policy-services-client';
import { CurrentSale } from '../../../common/record/current-sale';
import { SellerService } from '../../../common/session/seller.service';
import { HomeProposerSettings, ProposerPageComponent } from '../../shared/proposer-page.component';
import { HomePolicyDetails } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';
import { HemavaraService } from '../hemavara.service';

@Component({
  selector: 'app-proposer-details',
  imports: [ProposerPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<app-proposer-page [currentSale]="currentSale" [formSettings]="formSettings" />`,
})
export default class ProposerDetailsComponent {
  private readonly hemavaraService = inject(HemavaraService);
  private readonly policyServicesClient = inject(PolicyServicesClient);
  /**
   * Read once, so the choice below holds as long as the component lives.
   */
  private readonly isCallCentre = inject(SellerService).getSellerFlags().enableCallcenterProducts;

  protected readonly currentSale = new CurrentSale(HEMAVARA);
  /**
   * Only call centre sellers get a PAN check; for others it is undefined. The check sends the
   * record's `campaignCode` as the product name, and a record without `ruvivoDetails` gives an
   * undefined customer id.
   */
  protected readonly formSettings: HomeProposerSettings<HomePolicyDetails, void> = {
    send: (record) => this.hemavaraService.saveProposer(record),
    checkPan: this.isCallCentre
      ? ({ campaignCode, ruvivoDetails }, panNumber, dob) =>
          this.policyServicesClient.checkDedupeValidation({
            panNumber,
            productName: campaignCode,
            dob,
            customerId: ruvivoDetails?.ruvivoCustomerId,
          })
      : undefined,
  };
}
