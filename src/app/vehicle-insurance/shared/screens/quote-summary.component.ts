import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { accepted, isUnclear } from '../../../common/backend/outcome';
import { MessageComponent } from '../../../common/look/message.component';
import { SectionComponent } from '../../../common/look/section.component';
import { SellerService } from '../../../common/session/seller.service';
import { openSummary } from '../../../common/summary/linked-quote';
import { SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { MotorRecord } from '../motor.model';
import { payTodayReason, takeJudgedPrice } from '../motor.rules';
import { MOTOR_EDITION, MotorService } from '../motor.service';
import { referralHold, REFERRED_DOCUMENTS } from '../referral-hold';
import { answerUnlessApproval, isApproved } from '../referral-state';
import { ReferralService } from '../referral.service';
import { motorSections } from '../summary-sections';

@Component({
  selector: 'app-quote-summary',
  imports: [MessageComponent, SectionComponent, SummaryComponent],
  providers: [ReferralService],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-summary [record]="record" [settings]="settings">
      @if (isApproved(record.value())) {
        @if (answerUnlessApproval(record.value().referral); as answer) {
          <ui-message>The insurer’s reply: {{ answer }}</ui-message>
        } @else {
          <ui-message kind="ok">The insurer has approved this proposal</ui-message>
        }
      }
      @if (record.value().referral.reasons.length) {
        <ui-section heading="What the insurer has to check">
          <ul>
            @for (reason of record.value().referral.reasons; track reason) {
              <li>{{ reason }}</li>
            }
          </ul>
        </ui-section>
      }
    </ui-summary>
  `,
})
export default class QuoteSummaryComponent {
  private readonly motor = inject(MotorService);
  private readonly referrals = inject(ReferralService);
  private readonly edition = inject(MOTOR_EDITION);
  private readonly seller = inject(SellerService);

  protected readonly isApproved = isApproved;
  protected readonly answerUnlessApproval = answerUnlessApproval;
  protected readonly record = openSummary(this.edition.product);
  protected readonly settings: SummarySettings<MotorRecord> = {
    backEnd: this.motor,
    // It comes with what the insurer wants to see first.
    retrieve: (quoteId, onFile) => {
      const { value } = this.record;
      const localRecord = value().quoteId === quoteId ? value() : undefined;
      return this.referrals.loadQuote(quoteId, localRecord, onFile);
    },
    save: (changed) =>
      this.referrals.saveProposer(changed).pipe(
        map((saved) => {
          if (!saved.ok) return saved;
          const record = structuredClone(changed);
          takeJudgedPrice(record, saved.value);
          return accepted(record);
        }),
      ),
    sections: (record) => motorSections(record, this.edition),
    hold: (record, onFile) => referralHold(record, onFile, this.edition),
    dueToday: (record) => payTodayReason(record, new Date()),
    documents: REFERRED_DOCUMENTS,
    declaredStatuses: ['B'],
    proposal: ({ source }) => ({ referralStatus: source }),
    // A quote that was left at its price, or may have been. An underwriter's approval might be lost with it.
    stepBeforeConsent: ({ isJudged, quoteStatus, referral }) =>
      isJudged ||
      !this.seller.auth() ||
      referral.isNeeded ||
      referral.policyId ||
      referral.answer ||
      quoteStatus === 'B'
        ? undefined
        : {
            waiting: 'Saving the details',
            // Only a refusal holds: the customer agrees to what the insurer has got before.
            send: (record) =>
              this.motor
                .saveProposer(record)
                .pipe(map((saved) => (isUnclear(saved) ? accepted(record.price) : saved))),
            accept: (record) => {
              record.isJudged = true;
            },
          },
    submitsAfterConsent: () => true,
    canAskConsentByLink: () => false,
  };
}
