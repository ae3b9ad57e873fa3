/*
 * Collects the proposer's details, saves the proposal and then moves on to the KYC check and the
 * summary. The shared form sends the record and applies the reply before the next step runs. In an
 * edition that asks for it, a missing PAN has to be confirmed on the way.
 */
import { ChangeDetectionStrategy, Component, inject, Injector } from '@angular/core';
import { KycService } from '../../../common/kyc/kyc.service';
import { runAfterBusyOverlay } from '../../../common/look/after-busy';
import { askToConfirm } from '../../../common/look/ask-to-confirm';
import {
  ProposerFormComponent,
  ProposerFormSettings,
} from '../../../common/proposal/proposer-form.component';
import { CurrentSale } from '../../../common/record/current-sale';
import { Globals } from '../../../common/session/globals';
import { HEALTH_PROPOSER_SETTINGS } from '../../shared/health-proposer';
import { SavedHealthProposal } from '../../shared/health-replies';
import { DevazuPolicyModel } from '../devazu.model';
import { applySavedProposal } from '../devazu.rules';
import { BACK_END, EDITION, PRODUCT } from '../edition';

@Component({
  selector: 'app-proposer-details',
  imports: [ProposerFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-proposer-form [currentSale]="currentSale" [formSettings]="formSettings" />`,
})
export default class ProposerDetailsComponent {
  private readonly devazuBackEnd = inject(BACK_END);
  private readonly devazuEdition = inject(EDITION);
  private readonly injector = inject(Injector);
  private readonly kycService = inject(KycService);
  private readonly globals = inject(Globals);

  /**
   * Declared before the settings and shared with the template, so the form and the KYC step work
   * on the same sale.
   */
  protected readonly currentSale = new CurrentSale(inject(PRODUCT));
  /**
   * The shared proposer settings come first, so the entries after them win where both have one.
   */
  protected readonly formSettings: ProposerFormSettings<DevazuPolicyModel, SavedHealthProposal> = {
    ...HEALTH_PROPOSER_SETTINGS,
    health: this.devazuEdition.healthQuestions,
    occupations: this.globals.Devazu_MasterOccupationsList,
    relations: this.globals.Devazu_NomineeRelationShipsList,
    busyText: 'Saving the proposal',
    send: (record) => this.devazuBackEnd.saveProposer(record),
    applyReply: applySavedProposal,
    // The KYC service gets the confirmation as a function, so it is the service that decides when
    // to ask. The arrow function keeps `this` bound to the component.
    next: () =>
      this.kycService.checkKycAndOpenSummary(this.currentSale, {
        confirm: () => this.confirmMissingPanIfNeeded(),
      }),
  };

  /**
   * Asks customers without a PAN whether they want to continue. If not, they can look for their PAN card and come back
   * later, because the proposal is already saved.
   */
  private async confirmMissingPanIfNeeded(): Promise<boolean> {
    // Read when the question is due, not when the screen opens, so that a PAN just entered in the
    // form counts.
    const { panNumber } = this.currentSale.value().proposerDetailsData;
    // Returning true lets the sale go on without a dialog. This happens if the edition doesn't ask
    // or if a PAN is known.
    if (!this.devazuEdition.asksToContinueWithoutPan || panNumber) return true;
    // Waits until the busy overlay is gone, because the dialog needs the user's answer while the
    // overlay is about work in progress.
    await new Promise<void>(runAfterBusyOverlay);
    return askToConfirm(this.injector, {
      title: 'Continue without a PAN?',
      text: 'We search the KYC register by PAN. Without a PAN, you confirm your identity on another page.',
      confirmLabel: 'Continue',
      cancelLabel: 'Enter the PAN',
    });
  }
}
