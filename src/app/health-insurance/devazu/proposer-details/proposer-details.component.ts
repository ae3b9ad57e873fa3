import { ChangeDetectionStrategy, Component, inject, Injector } from '@angular/core';
import { KycService } from '../../../common/kyc/kyc.service';
import { afterBusy } from '../../../common/look/after-busy';
import { askToConfirm } from '../../../common/look/ask-to-confirm';
import {
  ProposerFormComponent,
  ProposerSettings,
} from '../../../common/proposal/proposer-form.component';
import { OpenRecord } from '../../../common/record/open-record';
import { Globals } from '../../../common/session/globals';
import { HEALTH_PROPOSER_SETTINGS } from '../../shared/health-proposer';
import { SavedHealthProposal } from '../../shared/health-replies';
import { DevazuPolicyModel } from '../devazu.model';
import { takeSavedProposal } from '../devazu.rules';
import { BACK_END, EDITION, PRODUCT } from '../edition';

@Component({
  selector: 'app-proposer-details',
  imports: [ProposerFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-proposer-form [record]="record" [settings]="settings" />`,
})
export default class ProposerDetailsComponent {
  private readonly backEnd = inject(BACK_END);
  private readonly edition = inject(EDITION);
  private readonly injector = inject(Injector);
  private readonly kyc = inject(KycService);
  private readonly globals = inject(Globals);

  protected readonly record = new OpenRecord(inject(PRODUCT));
  protected readonly settings: ProposerSettings<DevazuPolicyModel, SavedHealthProposal> = {
    ...HEALTH_PROPOSER_SETTINGS,
    health: this.edition.health,
    occupations: this.globals.Devazu_MasterOccupationsList,
    relations: this.globals.Devazu_NomineeRelationShipsList,
    waiting: 'Saving the proposal',
    send: (record) => this.backEnd.saveProposer(record),
    accept: takeSavedProposal,
    next: () => this.kyc.check(this.record, { confirm: () => this.confirmMissingPan() }),
  };

  /** All is saved by then: whoever looks for the card first may come back another day. */
  private async confirmMissingPan(): Promise<boolean> {
    const { panNumber } = this.record.value().proposerDetailsData;
    if (!this.edition.asksForPan || panNumber) return true;
    await new Promise<void>(afterBusy);
    return askToConfirm(this.injector, {
      title: 'Continue without a PAN?',
      text: 'We search the KYC register by PAN. Without a PAN, you confirm your identity on another page.',
      yes: 'Continue',
      no: 'Enter the PAN',
    });
  }
}
