import { ChangeDetectionStrategy, Component, inject, signal, viewChild } from '@angular/core';
import { KycService } from '../../../common/kyc/kyc.service';
import { SectionComponent } from '../../../common/look/section.component';
import { ANY_AGE } from '../../../common/people/ages';
import {
  ProposerFormComponent,
  ProposerSettings,
} from '../../../common/proposal/proposer-form.component';
import { OpenRecord } from '../../../common/record/open-record';
import { Globals } from '../../../common/session/globals';
import { SellerService } from '../../../common/session/seller.service';
import { DeclarationsComponent } from '../../../common/summary/declarations.component';
import { HEALTH_PROPOSER_SETTINGS } from '../../shared/health-proposer';
import { HealthPolicyRecord } from '../../shared/health.model';
import { SavedProposer } from '../nirvasa-replies';
import { proposerWithNomineeRelation, RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { setSpouseGender, takeSavedProposer } from '../nirvasa.rules';
import { NirvasaService } from '../nirvasa.service';
import { NIRVASA_HEALTH } from '../questions';

/** The proposer has the same fields here as in the other health records, and so have the insured. */
const toHealthRecord = ({ cKYCNumber, insuredDetails, proposerDetails }: RootObject) =>
  ({
    cKYCNumber,
    insuredDetailsData: insuredDetails,
    proposerDetailsData: proposerDetails,
  }) as HealthPolicyRecord;

@Component({
  selector: 'app-proposer-details',
  imports: [DeclarationsComponent, ProposerFormComponent, SectionComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-proposer-form [record]="record" [settings]="settings">
      <ui-section heading="Declarations">
        <ui-declarations
          [(ticks)]="ticks"
          [terms]="record.product.terms!"
          [byCustomer]="isCustomer"
        />
      </ui-section>
    </ui-proposer-form>
  `,
})
export default class ProposerDetailsComponent {
  private readonly nirvasa = inject(NirvasaService);
  private readonly kyc = inject(KycService);
  private readonly globals = inject(Globals);
  private readonly declarations = viewChild.required(DeclarationsComponent);

  protected readonly isCustomer = inject(SellerService).isCustomer();
  protected readonly record = new OpenRecord(NIRVASA);
  protected readonly ticks = signal<readonly boolean[]>([true, true]);
  protected readonly settings: ProposerSettings<RootObject, SavedProposer> = {
    entries: (record) =>
      HEALTH_PROPOSER_SETTINGS.entries(
        toHealthRecord({ ...record, proposerDetails: proposerWithNomineeRelation(record) }),
      ),
    enter: (record, entries) => {
      const health = toHealthRecord(record);
      HEALTH_PROPOSER_SETTINGS.enter(health, entries);
      record.cKYCNumber = health.cKYCNumber;
    },
    shows: (record) => HEALTH_PROPOSER_SETTINGS.shows(toHealthRecord(record)),
    correctionScreen: 'getquote',
    papers: (record) => record.proposerDetails,
    members: (record) => record.insuredDetails,
    health: NIRVASA_HEALTH,
    occupations: this.globals.Devazu_MasterOccupationsList,
    relations: this.globals.Devazu_NomineeRelationShipsList,
    nomineeAges: ANY_AGE,
    asksWhichChild: true,
    takesAnyCity: true,
    waiting: 'Saving the proposal',
    prepare: (record) => {
      setSpouseGender(record);
      return this.declarations().problems();
    },
    send: (record) => this.nirvasa.saveProposer(record),
    accept: takeSavedProposer,
    next: () => this.kyc.check(this.record),
  };
}
