/*
 * Shows the complete motor quote before the sale is concluded, with the insurer's reply and the
 * points the insurer still has to check. The page itself holds little logic: SummaryComponent
 * drives it through summarySettings, whose functions load a quote, save changes, find reasons to
 * hold the sale and prepare the consent. Loading and saving changes go through ReferralService,
 * while the extra save before the consent goes through MotorService.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { acceptedOutcome, isUnclearOutcome } from '../../../common/backend/outcome';
import { MessageComponent } from '../../../common/look/message.component';
import { SectionComponent } from '../../../common/look/section.component';
import { SellerService } from '../../../common/session/seller.service';
import { openSaleForSummary } from '../../../common/summary/linked-quote';
import { SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { MotorRecord } from '../motor.model';
import { applyPriceOfCheckedVehicle, getPayTodayReason } from '../motor.rules';
import { MOTOR_EDITION, MotorService } from '../motor.service';
import { findMotorSaleHold, REFERRED_DOCUMENTS } from '../referral-hold';
import { getInsurerAnswerExceptApproval, isReferralApproved } from '../referral-state';
import { ReferralService } from '../referral.service';
import { createMotorSummarySections } from '../summary-sections';

@Component({
  selector: 'app-quote-summary',
  imports: [MessageComponent, SectionComponent, SummaryComponent],
  providers: [ReferralService],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-summary [currentSale]="currentSale" [summarySettings]="summarySettings">
      @if (isReferralApproved(currentSale.value())) {
        @if (getInsurerAnswerToShow(currentSale.value().referral); as answer) {
          <ui-message>The insurer’s reply: {{ answer }}</ui-message>
        } @else {
          <ui-message kind="ok">The insurer has approved this proposal</ui-message>
        }
      }
      @if (currentSale.value().referral.reasons.length) {
        <ui-section heading="What the insurer has to check">
          <ul>
            @for (reason of currentSale.value().referral.reasons; track reason) {
              <li>{{ reason }}</li>
            }
          </ul>
        </ui-section>
      }
    </ui-summary>
  `,
})
export default class QuoteSummaryComponent {
  private readonly motorService = inject(MotorService);
  private readonly referralService = inject(ReferralService);
  private readonly motorEdition = inject(MOTOR_EDITION);
  private readonly sellerService = inject(SellerService);

  /**
   * These two functions are fields because a template can only call members of its class.
   */
  protected readonly isReferralApproved = isReferralApproved;
  protected readonly getInsurerAnswerToShow = getInsurerAnswerExceptApproval;
  protected readonly currentSale = openSaleForSummary(this.motorEdition.product);
  protected readonly summarySettings: SummarySettings<MotorRecord> = {
    backEnd: this.motorService,
    // The record in the sale is passed along only if it belongs to the requested quote. For any
    // other quote it is left out, so that details of two quotes aren't mixed.
    retrieveQuote: (quoteId, typesOnFile) => {
      const { value } = this.currentSale;
      const localRecord = value().quoteId === quoteId ? value() : undefined;
      return this.referralService.loadQuoteAndSendReferral(quoteId, localRecord, typesOnFile);
    },
    saveChangedRecord: (changedRecord) =>
      this.referralService.saveProposer(changedRecord).pipe(
        map((outcome) => {
          // A failed save is passed on unchanged, and no new record is produced.
          if (!outcome.ok) return outcome;
          // applyPriceOfCheckedVehicle writes into the record it is given. The copy keeps the
          // caller's record as it was.
          const record = structuredClone(changedRecord);
          applyPriceOfCheckedVehicle(record, outcome.value);
          return acceptedOutcome(record);
        }),
      ),
    summarySections: (record) => createMotorSummarySections(record, this.motorEdition),
    findSaleHold: (record, onFile) => findMotorSaleHold(record, onFile, this.motorEdition),
    // The current time is read at each call, so a page that stays open past midnight gets a reason
    // for the new day.
    getPayTodayReason: (record) => getPayTodayReason(record, new Date()),
    documentRules: REFERRED_DOCUMENTS,
    statusesWithoutDeclarations: ['B'],
    getProposalFields: ({ source }) => ({ referralStatus: source }),
    // After a new price, the vehicle's details are saved again before the consent, so that the insurer checks them.
    // This is skipped for referred quotes, because saving might cancel an approval.
    getRequestBeforeConsent: ({ isJudged, quoteStatus, referral }) =>
      isJudged ||
      !this.sellerService.getAuthData() ||
      referral.isNeeded ||
      referral.policyId ||
      referral.answer ||
      quoteStatus === 'B'
        ? undefined
        : {
            busyText: 'Saving the details',
            // Without a reply, the sale continues with the details that were saved before.
            send: (record) =>
              this.motorService
                .saveProposer(record)
                .pipe(
                  map((outcome) =>
                    isUnclearOutcome(outcome) ? acceptedOutcome(record.price) : outcome,
                  ),
                ),
            // Marks the record so that getRequestBeforeConsent returns undefined at the next
            // attempt and the details aren't saved twice. The price in the reply is not applied
            // here.
            applyReply: (record) => {
              record.isJudged = true;
            },
          },
    submitsAfterConsent: () => true,
    canAskConsentByLink: () => false,
  };
}
