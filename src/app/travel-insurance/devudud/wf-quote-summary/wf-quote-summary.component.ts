/*
 * Sets up the shared summary component for this product. It opens the sale and passes it on with a
 * settings object, whose callbacks save a changed record at a new price, decide whether the sale
 * is on hold, and build the sections and the extra proposal fields. The class has no logic for the
 * display itself.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Globals } from '../../../common/session/globals';
import { FORM_ONLY_RULES } from '../../../common/summary/documents.rules';
import { openSaleForSummary } from '../../../common/summary/linked-quote';
import { requestPriceAndSaveRecord } from '../../../common/summary/save-change';
import { ProposalCall, SaleHold, SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { createHoldAfterTripStart } from '../../shared/hold-after-trip-start';
import { DevududModel } from '../devudud.model';
import { DEVUDUD } from '../devudud.product';
import { applyPrice, isUnpaidTripTooLate } from '../devudud.rules';
import { DevududProposal, DevududService } from '../devudud.service';
import { createSummarySections } from './sections';

@Component({
  selector: 'app-wf-quote-summary',
  imports: [SummaryComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-summary [currentSale]="currentSale" [summarySettings]="summarySettings" />`,
})
export default class WfQuoteSummaryComponent {
  private readonly devududService = inject(DevududService);
  /**
   * The same map supplies the destinations in the trip form, so the keys stored in the record
   * match it.
   */
  private readonly countryGroupNames = inject(Globals).devudud_CountryGroups;
  private readonly holdAfterTripStart = createHoldAfterTripStart('wf-travel-premium-form');
  /**
   * Copies the other hold and replaces only its two texts, so both holds behave alike otherwise.
   * Field initializers run from top to bottom, so this field must stay below holdAfterTripStart.
   */
  private readonly holdAfterFirstDay: SaleHold = {
    ...this.holdAfterTripStart,
    reason: 'The first day has passed, so this cover would last less than a year',
    shortReason: 'The year has already started',
  };

  protected readonly currentSale = openSaleForSummary(DEVUDUD);
  protected readonly summarySettings: SummarySettings<DevududModel> = {
    backEnd: this.devududService,
    saveChangedRecord: (record) =>
      requestPriceAndSaveRecord(this.devududService, { applyPrice }, record),
    // Returning undefined means that there is no hold. For a trip that is too late, only the texts
    // depend on the trip: planName holds the trip's name here, and "Multi Trip" gets the text
    // about the year.
    findSaleHold: (record) => {
      if (!isUnpaidTripTooLate(record)) return undefined;
      return record.product.planName === 'Multi Trip'
        ? this.holdAfterFirstDay
        : this.holdAfterTripStart;
    },
    summarySections: (record) => createSummarySections(record, this.countryGroupNames),
    documentRules: { ...FORM_ONLY_RULES, reportsDigitalConsent: true },
    statusesWithoutDeclarations: ['B'],
    getProposalFields: createDevududProposalFields,
    submitsAfterConsent: () => true,
    canAskConsentByLink: () => false,
  };
}

function createDevududProposalFields(
  { premiumDetails, proposer }: DevududModel,
  call: ProposalCall,
): Partial<DevududProposal> {
  // Spreading false adds nothing, so calls other than "sendProposalForm" get the status alone. For
  // that call, the address goes into strEmail, and emailId is explicitly undefined, which would
  // also override an earlier value if these fields were spread over others.
  return {
    referralStatus: 'STP',
    ...(call === 'sendProposalForm' && {
      premium: premiumDetails.premium,
      emailId: undefined,
      strEmail: proposer.email,
    }),
  };
}
