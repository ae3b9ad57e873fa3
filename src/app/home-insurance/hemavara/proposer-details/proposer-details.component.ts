import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PolicyServicesClient } from '../../../common/backend/policy-services-client';
import { OpenRecord } from '../../../common/record/open-record';
import { SellerService } from '../../../common/session/seller.service';
import { HomeProposerSettings, ProposerPageComponent } from '../../shared/proposer-page.component';
import { HomePolicyDetails } from '../hemavara.model';
import { HEMAVARA } from '../hemavara.product';
import { HemavaraService } from '../hemavara.service';

@Component({
  selector: 'app-proposer-details',
  imports: [ProposerPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<app-proposer-page [record]="record" [formSettings]="formSettings" />`,
})
export default class ProposerDetailsComponent {
  private readonly hemavaraService = inject(HemavaraService);
  private readonly policyServicesClient = inject(PolicyServicesClient);
  private readonly isCallCentre = inject(SellerService).getSellerFlags().enableCallcenterProducts;

  protected readonly record = new OpenRecord(HEMAVARA);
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
