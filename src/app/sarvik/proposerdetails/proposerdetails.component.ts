import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { assignTo } from '../../common/assign-to';
import { PolicyServicesClient } from '../../common/backend/policy-services-client';
import { raiseFlags } from '../../common/backend/quote-flags';
import { QuoteFlags } from '../../common/common.model';
import { KycService } from '../../common/kyc/kyc.service';
import { isOtherOccupation, otherOccupationControl } from '../../common/people/occupation';
import { OtherOccupationComponent } from '../../common/people/other-occupation.component';
import {
  ProposerFormComponent,
  ProposerSettings,
} from '../../common/proposal/proposer-form.component';
import { OpenRecord } from '../../common/record/open-record';
import { Globals } from '../../common/session/globals';
import { SellerService } from '../../common/session/seller.service';
import { saveChange } from '../../common/summary/save-change';
import { HEALTH_PROPOSER_SETTINGS } from '../../health-insurance/shared/health-proposer';
import { readOnlyFields } from '../../health-insurance/shared/self-and-proposer';
import { DevazuBrevola, insuredPeople } from '../brevola.model';
import { BREVOLA } from '../brevola.product';
import { enterProposer, findSelf, takePrice, toHealthRecord } from '../brevola.rules';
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
        [occupation]="isOccupationKnown() ? '' : page.occupation()"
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
  protected readonly isOccupationKnown = computed(
    () => !!findSelf(this.record.value())?.occupation,
  );
  protected readonly form = new FormGroup({ otherDescP: otherOccupationControl() });
  protected readonly settings: ProposerSettings<
    DevazuBrevola,
    QuoteFlags | DevazuBrevola,
    { otherDescP: string }
  > = {
    entries: (record) => HEALTH_PROPOSER_SETTINGS.entries(toHealthRecord(record)),
    productFields: {
      form: this.form,
      entries: ({ proposerDetails }) => ({ otherDescP: proposerDetails.otherDescP ?? '' }),
      enter: ({ proposerDetails }, { otherDescP }) => {
        if (this.isOccupationKnown()) return;
        proposerDetails.otherDescP = isOtherOccupation(proposerDetails.occupation)
          ? otherDescP.trim()
          : '';
      },
    },
    enter: (record, entries) => {
      const health = toHealthRecord(record);
      HEALTH_PROPOSER_SETTINGS.enter(health, entries);
      enterProposer(record, health);
    },
    shows: (record) => {
      const self = findSelf(record);
      return [...readOnlyFields(self), ...(self?.occupation ? (['occupation'] as const) : [])];
    },
    correctionScreen: 'insureddetails',
    papers: (record) => record.proposerDetails,
    requiredPaper: () => 'none',
    ...(inject(SellerService).flags().enableCallcenterProducts && {
      checkPan: (_, panNumber, dob) =>
        this.policies.checkDedupeValidation({ panNumber, productName: CAMPAIGN, dob }),
    }),
    members: insuredPeople,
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
