/*
 * Shows the shared summary of a Nirvasa proposal, with rules for price, documents, consent and
 * payment. A change to the record goes through a new price request before it is saved. The
 * document rules start from the shared ones for a signed form and replace two of them. The other
 * settings decide from the record whether the sale can go on and what is sent with the proposal.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { isPaid } from '../../../common/product/paid';
import { SEND_LINK_FIELDS } from '../../../common/record/proposal-request';
import {
  FORM_ONLY_RULES,
  OUTDATED_FORM_TEXT,
  PAPER_FORM_FLAGS,
} from '../../../common/summary/documents.rules';
import { openSaleForSummary } from '../../../common/summary/linked-quote';
import { requestPriceAndSaveRecord } from '../../../common/summary/save-change';
import { SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { isSignedFormSubmitted } from '../../../common/summary/summary.rules';
import { AGENT_PAYMENT_RULES } from '../../shared/offline-payment-rules';
import { RootObject } from '../nirvasa.model';
import { NIRVASA } from '../nirvasa.product';
import { applyPrice } from '../nirvasa.rules';
import { NirvasaService } from '../nirvasa.service';
import { createSummarySections } from './sections';

const WRONG_FORM_HINT = 'If this is the wrong picture, add the form again';

@Component({
  selector: 'app-health-summary',
  imports: [SummaryComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ui-summary [currentSale]="currentSale" [summarySettings]="summarySettings" />`,
})
export default class HealthSummaryComponent {
  /**
   * Must stay above `summarySettings`, which reads it during initialization.
   */
  private readonly nirvasaService = inject(NirvasaService);

  protected readonly currentSale = openSaleForSummary(NIRVASA);
  protected readonly summarySettings: SummarySettings<RootObject> = {
    backEnd: this.nirvasaService,
    saveChangedRecord: (record) =>
      requestPriceAndSaveRecord(this.nirvasaService, { applyPrice }, record),
    summarySections: createSummarySections,
    // The sale can't continue without a price, because the proposal would be sent with a premium of 0.
    findSaleHold: (record) =>
      NIRVASA.premium(record)
        ? undefined
        : {
            reason: 'This proposal has no price yet',
            shortReason: 'Price missing',
            changeLink: { label: 'See the prices', screen: 'premium-details' },
          },
    documentRules: {
      ...FORM_ONLY_RULES,
      getSignedFormFlags: () => PAPER_FORM_FLAGS,
      // The back end lists documents without their types, so a wrong form can't be replaced. The user can only add
      // another one.
      listDocumentRows: (record, onFile) => {
        // After the payment there is no form left to ask for, so the list stays empty in each case
        // below.
        const rows = isPaid(record) ? [] : FORM_ONLY_RULES.listDocumentRows(record, onFile);
        // Without a signed form in the record, the row is shown until a form has been submitted.
        // With one, the row stays, and its hint tells whether the submitted form can be followed
        // by another or the form is outdated.
        if (record.hasSignedForm !== 'Yes') return isSignedFormSubmitted(record) ? [] : rows;
        const hint = isSignedFormSubmitted(record) ? WRONG_FORM_HINT : OUTDATED_FORM_TEXT;
        return rows.map((row) => ({ ...row, hint }));
      },
    },
    statusesWithoutDeclarations: ['B'],
    // The link fields are added only for the call 'getconsent'. For other calls the condition is
    // `false`, and spreading `false` adds nothing.
    getProposalFields: ({ source }, call) => ({
      ...(call === 'getconsent' && SEND_LINK_FIELDS),
      referralStatus: source,
    }),
    // An empty `address1` counts as missing, so the proposal isn't submitted after the consent
    // until the proposer has an address.
    submitsAfterConsent: ({ proposerDetails }) => !!proposerDetails.address1,
    offlinePaymentRules: () => AGENT_PAYMENT_RULES,
    canAskConsentByLink: () => true,
  };
}
