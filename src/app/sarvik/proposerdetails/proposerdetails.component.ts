/*
 * Sets up the shared proposer form for this product. The record is first brought into the shape of
 * a health record, so that the common health settings can read and fill it, and the result is then
 * carried back. If the insured proposer already has an occupation, it is read-only here and its
 * description is left alone. Sending either saves the proposer or, for a sale still marked as
 * unsaved, requests the price and saves the record. The reply is merged into the record before the
 * KYC service takes the sale on to the summary.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { assignKnownFields } from '../../common/assign-to';
import { PolicyServicesClient } from '../../common/backend/policy-services-client';
import { copyYesFlags } from '../../common/backend/quote-flags';
import { QuoteFlags } from '../../common/common.model';
import { KycService } from '../../common/kyc/kyc.service';
import { createOtherOccupationControl, isOtherOccupation } from '../../common/people/occupation';
import { OtherOccupationComponent } from '../../common/people/other-occupation.component';
import {
  ProposerFormComponent,
  ProposerFormSettings,
} from '../../common/proposal/proposer-form.component';
import { CurrentSale } from '../../common/record/current-sale';
import { Globals } from '../../common/session/globals';
import { SellerService } from '../../common/session/seller.service';
import { requestPriceAndSaveRecord } from '../../common/summary/save-change';
import { HEALTH_PROPOSER_SETTINGS } from '../../health-insurance/shared/health-proposer';
import { listReadOnlyProposerFields } from '../../health-insurance/shared/self-and-proposer';
import { DevazuBrevola, getInsuredPeople } from '../brevola.model';
import { BREVOLA } from '../brevola.product';
import {
  applyBrevolaPrice,
  applyProposerFromHealthRecord,
  findInsuredProposer,
  toHealthRecordWithProposer,
} from '../brevola.rules';
import { BrevolaService } from '../brevola.service';

/** This product's code in requests to the policy services. */
const CAMPAIGN_CODE = 'WI41';

@Component({
  selector: 'app-proposerdetails',
  imports: [OtherOccupationComponent, ProposerFormComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-proposer-form #page [currentSale]="currentSale" [formSettings]="proposerFormSettings">
      <ui-other-occupation
        proposer
        label="Which occupation?"
        [occupation]="isInsuredProposerOccupationKnown() ? '' : page.proposerOccupation()"
        [control]="otherOccupationForm.controls.otherDescP"
      />
    </ui-proposer-form>
  `,
})
export default class ProposerdetailsComponent {
  private readonly brevolaService = inject(BrevolaService);
  private readonly policyServicesClient = inject(PolicyServicesClient);
  private readonly kycService = inject(KycService);
  private readonly globals = inject(Globals);

  protected readonly currentSale = new CurrentSale(BREVOLA);
  /**
   * If this is true, the template passes an empty occupation to the extra question, and
   * applyEntries in productFields leaves the recorded description as it is. A missing insured
   * proposer and one without an occupation both give false.
   */
  protected readonly isInsuredProposerOccupationKnown = computed(
    () => !!findInsuredProposer(this.currentSale.value())?.occupation,
  );
  protected readonly otherOccupationForm = new FormGroup({
    otherDescP: createOtherOccupationControl(),
  });
  protected readonly proposerFormSettings: ProposerFormSettings<
    DevazuBrevola,
    QuoteFlags | DevazuBrevola,
    { otherDescP: string }
  > = {
    readEntries: (record) =>
      HEALTH_PROPOSER_SETTINGS.readEntries(toHealthRecordWithProposer(record)),
    productFields: {
      form: this.otherOccupationForm,
      getRecordedEntries: ({ proposerDetails }) => ({
        otherDescP: proposerDetails.otherDescP ?? '',
      }),
      // Reads the occupation from the record, not from the form, so the chosen occupation has to
      // be in the record before this runs.
      applyEntries: ({ proposerDetails }, { otherDescP }) => {
        if (this.isInsuredProposerOccupationKnown()) return;
        // Any occupation that doesn't count as 'other' clears the description, so that a text
        // typed before the occupation was changed isn't kept. Otherwise the text is trimmed: '
        // Potter ' is recorded as 'Potter'.
        proposerDetails.otherDescP = isOtherOccupation(proposerDetails.occupation)
          ? otherDescP.trim()
          : '';
      },
    },
    // The shared settings write to the health-shaped record, so the last call has to bring the
    // result back to this product's record. The three steps depend on each other in this order.
    applyEntries: (record, entries) => {
      const healthRecord = toHealthRecordWithProposer(record);
      HEALTH_PROPOSER_SETTINGS.applyEntries(healthRecord, entries);
      applyProposerFromHealthRecord(record, healthRecord);
    },
    // The occupation is added to the locked fields only if the insured proposer has one. Otherwise
    // it has to stay open, because this page is then where it is entered.
    getReadOnlyFields: (record) => {
      const insuredProposer = findInsuredProposer(record);
      return [
        ...listReadOnlyProposerFields(insuredProposer),
        ...(insuredProposer?.occupation ? (['occupation'] as const) : []),
      ];
    },
    correctionScreen: 'insureddetails',
    getTaxPapers: (record) => record.proposerDetails,
    getRequiredTaxDocument: () => 'none',
    ...(inject(SellerService).getSellerFlags().enableCallcenterProducts && {
      // Spreading a falsy flag adds nothing, so without the flag checkPan is absent from the
      // settings altogether. The flag is read once, while the field is initialised, which is also
      // when inject may be called.
      checkPan: (_, panNumber, dob) =>
        this.policyServicesClient.checkDedupeValidation({
          panNumber,
          productName: CAMPAIGN_CODE,
          dob,
        }),
    }),
    getInsuredPeople,
    occupations: this.globals.Devazu_MasterOccupationsList,
    relations: this.globals.Devazu_NomineeRelationShipsList,
    busyText: 'Saving the proposal',
    // Requests the price, too, if the page for insured people couldn't do so because the proposer's city was unknown.
    send: (record) =>
      this.currentSale.localState.isUnsaved
        ? requestPriceAndSaveRecord(this.brevolaService, { applyPrice: applyBrevolaPrice }, record)
        : this.brevolaService.saveProposer(record),
    // The reply is either a whole record or just flags, and the presence of insuredDetails tells
    // them apart. Known fields are taken over from a record, whereas flags go through
    // copyYesFlags. A change to what the service returns must keep this difference.
    applyReply: (record, savedRecordOrFlags) => {
      if ('insuredDetails' in savedRecordOrFlags) assignKnownFields(record, savedRecordOrFlags);
      else copyYesFlags(record, savedRecordOrFlags);
    },
    next: () => this.kycService.checkKycAndOpenSummary(this.currentSale),
  };
}
