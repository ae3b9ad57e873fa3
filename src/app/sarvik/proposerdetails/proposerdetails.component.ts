import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { assignTo } from '../../common/assign-to';
import { PolicyServicesClient } from '../../common/backend/policy-services-client';
import { raiseFlags } from '../../common/backend/quote-flags';
import { QuoteFlags } from '../../common/common.model';
import { KycService } from '../../common/kyc/kyc.service';
import { isOther, otherOccupationControl } from '../../common/people/occupation';
import { OtherOccupationComponent } from '../../common/people/other-occupation.component';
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
  imports: [OtherOccupationComponent, ProposerFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-proposer-form #page [record]="record" [settings]="settings">
      <ui-other-occupation
        proposer
        label="Which occupation?"
        [occupation]="isWorkTold() ? '' : page.occupation()"
        [control]="form.controls.otherDescP"
      />
    </ui-proposer-form>
  `,
})
export default class ProposerdetailsComponent {
  private readonly brevola = inject(BrevolaService);
  private readonly policies = inject(PolicyServicesClient);
  private readonly kyc = inject(KycService);
  private readonly globals = inject(Globals);

  protected readonly record = new OpenRecord(BREVOLA);
  /** What an occupation is that isn't listed was asked together with it. */
  protected readonly isWorkTold = computed(() => !!selfIn(this.record.value())?.occupation);
  protected readonly form = new FormGroup({ otherDescP: otherOccupationControl() });
  protected readonly settings: ProposerSettings<
    DevazuBrevola,
    QuoteFlags | DevazuBrevola,
    { otherDescP: string }
  > = {
    entries: (record) => HEALTH_PROPOSER.entries(asHealth(record)),
    own: {
      form: this.form,
      entries: ({ proposerDetails }) => ({ otherDescP: proposerDetails.otherDescP ?? '' }),
      enter: ({ proposerDetails }, { otherDescP }) => {
        if (this.isWorkTold()) return;
        proposerDetails.otherDescP = isOther(proposerDetails.occupation) ? otherDescP.trim() : '';
      },
    },
    enter: (record, entries) => {
      const health = asHealth(record);
      HEALTH_PROPOSER.enter(health, entries);
      enterProposer(record, health);
    },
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
