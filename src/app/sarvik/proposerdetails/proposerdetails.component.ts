import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { assignTo } from '../../common/assign-to';
import { PolicyServicesClient } from '../../common/backend/policy-services-client';
import { raiseFlags } from '../../common/backend/quote-flags';
import { QuoteFlags } from '../../common/common.model';
import { KycService } from '../../common/kyc/kyc.service';
import {
  ProposerFormComponent,
  ProposerSettings,
} from '../../common/proposal/proposer-form.component';
import { OpenRecord } from '../../common/record/open-record';
import { Globals } from '../../common/session/globals';
import { SellerService } from '../../common/session/seller.service';
import { saveChange } from '../../common/summary/save-change';
import { HEALTH_PROPOSER } from '../../health-insurance/shared/health-proposer';
import { toldOf } from '../../health-insurance/shared/one-person';
import { DevazuBrevola, insuredIn } from '../brevola.model';
import { BREVOLA } from '../brevola.product';
import { asHealth, enterProposer, selfIn, takePrice } from '../brevola.rules';
import { BrevolaService } from '../brevola.service';

/** Under which the policy services know the product. */
const CAMPAIGN = 'WI41';

@Component({
  selector: 'app-proposerdetails',
  imports: [ProposerFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-proposer-form [record]="record" [settings]="settings" />`,
})
export default class ProposerdetailsComponent {
  private readonly brevola = inject(BrevolaService);
  private readonly policies = inject(PolicyServicesClient);
  private readonly kyc = inject(KycService);
  private readonly globals = inject(Globals);

  protected readonly record = new OpenRecord(BREVOLA);
  protected readonly settings: ProposerSettings<DevazuBrevola, QuoteFlags | DevazuBrevola> = {
    entries: (record) => HEALTH_PROPOSER.entries(asHealth(record)),
    enter: (record, entries) => {
      const health = asHealth(record);
      HEALTH_PROPOSER.enter(health, entries);
      enterProposer(record, health);
    },
    // What an occupation is that isn't listed was asked together with it.
    shows: (record) => {
      const self = selfIn(record);
      return [...toldOf(self), ...(self?.occupation ? (['occupation'] as const) : [])];
    },
    toldAt: 'insureddetails',
    papers: (record) => record.proposerDetails,
    neededPaper: () => 'none',
    ...(inject(SellerService).flags().enableCallcenterProducts && {
      checkPan: (_, panNumber, dob) =>
        this.policies.checkDedupeValidation({ panNumber, productName: CAMPAIGN, dob }),
    }),
    members: insuredIn,
    occupations: this.globals.Devazu_MasterOccupationsList,
    relations: this.globals.Devazu_NomineeRelationShipsList,
    waiting: 'Saving the proposal',
    // Where the city was unknown, the people's page could ask for no price.
    send: (record) =>
      this.record.notes.isUnsaved
        ? saveChange(this.brevola, { takePrice }, record)
        : this.brevola.saveProposer(record),
    accept: (record, saved) => {
      if ('insuredDetails' in saved) assignTo(record, saved);
      else raiseFlags(record, saved);
    },
    next: () => this.kyc.check(this.record),
  };
}
