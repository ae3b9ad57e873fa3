import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { KycService } from '../../../common/kyc/kyc.service';
import {
  ProposerFormComponent,
  ProposerSettings,
} from '../../../common/proposal/proposer-form.component';
import { OpenRecord } from '../../../common/record/open-record';
import { Globals } from '../../../common/session/globals';
import { HEALTH_PROPOSER } from '../../shared/health-proposer';
import { SavedHealthProposal } from '../../shared/health-replies';
import { DEVAZU_HEALTH } from '../devazu-questions';
import { DevazuPolicyModel } from '../devazu.model';
import { takeSavedProposal } from '../devazu.rules';
import { BACK_END, PRODUCT } from '../edition';

@Component({
  selector: 'app-proposer-details',
  imports: [ProposerFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-proposer-form [record]="record" [settings]="settings" />`,
})
export default class ProposerDetailsComponent {
  private readonly backEnd = inject(BACK_END);
  private readonly kyc = inject(KycService);
  private readonly globals = inject(Globals);

  protected readonly record = new OpenRecord(inject(PRODUCT));
  protected readonly settings: ProposerSettings<DevazuPolicyModel, SavedHealthProposal> = {
    ...HEALTH_PROPOSER,
    health: DEVAZU_HEALTH,
    occupations: this.globals.Devazu_MasterOccupationsList,
    relations: this.globals.Devazu_NomineeRelationShipsList,
    waiting: 'Saving the proposal',
    send: (record) => this.backEnd.saveProposer(record),
    accept: takeSavedProposal,
    next: () => this.kyc.check(this.record),
  };
}
