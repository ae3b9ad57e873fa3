import { ChangeDetectionStrategy, Component, inject, signal, viewChild } from '@angular/core';
import { PolicyServicesClient } from '../../../common/backend/policy-services-client';
import { KycService } from '../../../common/kyc/kyc.service';
import { SectionComponent } from '../../../common/look/section.component';
import {
  ProposerFormComponent,
  ProposerSettings,
} from '../../../common/proposal/proposer-form.component';
import { OpenRecord } from '../../../common/record/open-record';
import { summaryOf } from '../../../common/record/place';
import { Globals } from '../../../common/session/globals';
import { ModelDataService } from '../../../common/session/model-data.service';
import { SellerService } from '../../../common/session/seller.service';
import { DeclarationsComponent } from '../../../common/summary/declarations.component';
import { takeHealthProposal } from '../../shared/health-price';
import { HEALTH_PROPOSER } from '../../shared/health-proposer';
import { SavedHealthProposal } from '../../shared/health-replies';
import { TOP_UP_HEALTH } from '../questions';
import { VAREL_TOPUP, VarelTopUpPolicyModel } from '../varel-topup.model';
import { isOfBank } from '../varel-topup.rules';
import { VarelTopupService } from '../varel-topup.service';

@Component({
  selector: 'app-proposer-details',
  imports: [DeclarationsComponent, ProposerFormComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-proposer-form [record]="record" [settings]="settings">
      @if (declares) {
        <ui-section heading="Declarations">
          <ui-declarations
            [(ticks)]="ticks"
            [terms]="record.product.terms!"
            [byCustomer]="isCustomer"
          />
        </ui-section>
      }
    </ui-proposer-form>
  `,
})
export default class ProposerDetailsComponent {
  private readonly topUp = inject(VarelTopupService);
  private readonly policies = inject(PolicyServicesClient);
  private readonly kyc = inject(KycService);
  private readonly globals = inject(Globals);
  private readonly pages = inject(ModelDataService);
  private readonly seller = inject(SellerService);
  private readonly declarations = viewChild(DeclarationsComponent);

  protected readonly isCustomer = this.seller.isCustomer();
  protected readonly record = new OpenRecord(VAREL_TOPUP);
  /** Who buys through a group company declares here, and agrees next. */
  protected readonly declares =
    this.record.value().isdirectCustomer === 'No' && !isOfBank(this.record.value());
  protected readonly ticks = signal<readonly boolean[]>(
    this.record.value().declarations === 'Yes' ? [true, true] : [],
  );

  protected readonly settings: ProposerSettings<VarelTopUpPolicyModel, SavedHealthProposal> = {
    ...HEALTH_PROPOSER,
    health: TOP_UP_HEALTH,
    occupations: this.globals.Devazu_MasterOccupationsList,
    relations: this.globals.Devazu_NomineeRelationShipsList,
    ...(this.seller.flags().enableCallcenterProducts && {
      checkPan: ({ campaignCode, ruvivoDetails }, panNumber, dob) =>
        this.policies.checkDedupeValidation({
          panNumber,
          productName: campaignCode,
          dob,
          customerId: ruvivoDetails?.ruvivoCustomerId,
        }),
    }),
    waiting: 'Saving the proposal',
    prepare: (record) => {
      if (!this.declares) return [];
      record.declarations = 'Yes';
      return this.declarations()?.problems() ?? [];
    },
    send: (record) => this.topUp.saveProposer(record),
    accept: takeHealthProposal,
    next: () => this.kyc.check(this.record, { stay: (message) => this.askToAgree(message) }),
  };

  private askToAgree(message: string): string {
    if (message) this.pages.setPageModel('message', message);
    return this.record.value().otpVerified
      ? summaryOf(VAREL_TOPUP)
      : `/otp?productName=${VAREL_TOPUP.consent.key}`;
  }
}
