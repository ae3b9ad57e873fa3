/*
 * Puts together the top-up's summary from the shared summary screen and the settings of the
 * injected edition. The open sale is the shared state: the summary, the open health questions and
 * the salesperson block all work on it. Missing health answers both show the questions and hold
 * the sale, so answering them removes both. Changes to the record go through a new price request
 * before they are saved.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { LoadErrorComponent } from '../../../common/look/load-error.component';
import { ProofsService } from '../../../common/saved-quote/proofs.service';
import { SellerService } from '../../../common/session/seller.service';
import { openSaleForSummary } from '../../../common/summary/linked-quote';
import { SalesPersonSettings } from '../../../common/summary/sales-person-settings';
import { SalesPersonComponent } from '../../../common/summary/sales-person.component';
import { requestPriceAndSaveRecord } from '../../../common/summary/save-change';
import { SummarySettings } from '../../../common/summary/summary-settings';
import { SummaryComponent } from '../../../common/summary/summary.component';
import { TOP_UP_EDITION, TOP_UP_PRODUCT } from '../edition';
import { findMissingAnswerFields } from '../questions';
import { VarelTopUpPolicyModel } from '../varel-topup.model';
import { isSoldByBank, setPriceRequestDefaults } from '../varel-topup.rules';
import { VarelTopupService } from '../varel-topup.service';
import { OpenQuestionsComponent } from './open-questions.component';

/**
 * The two optional blocks are loaded only once their condition holds. If loading fails, an error
 * message takes the block's place and the rest of the summary stays usable.
 */
@Component({
  selector: 'app-policy-summary',
  imports: [OpenQuestionsComponent, SalesPersonComponent, SummaryComponent, LoadErrorComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-summary [currentSale]="currentSale" [summarySettings]="summarySettings">
      @if (hasUnansweredQuestions()) {
        @defer (on immediate) {
          <app-open-questions id="questions" [currentSale]="currentSale" />
        } @error {
          <ui-load-error />
        }
      }
      @if (asksForSalesPerson()) {
        @defer (on immediate) {
          <ui-sales-person
            [currentSale]="currentSale"
            [salesPersonSettings]="salesPersonSettings"
          />
        } @error {
          <ui-load-error />
        }
      }
    </ui-summary>
  `,
})
export default class PolicySummaryComponent {
  private readonly sellerService = inject(SellerService);
  private readonly varelTopUpService = inject(VarelTopupService);
  private readonly proofsService = inject(ProofsService);

  private readonly topUpEdition = inject(TOP_UP_EDITION);

  protected readonly currentSale = openSaleForSummary(inject(TOP_UP_PRODUCT));
  /**
   * Uses the same test as `findSaleHold`, so the questions are on the page whenever the hold links
   * to them.
   */
  protected readonly hasUnansweredQuestions = computed(
    () => findMissingAnswerFields(this.currentSale.value()).length > 0,
  );
  /**
   * Customers aren't asked for a salesperson, even if the bank sells the policy.
   */
  protected readonly asksForSalesPerson = computed(
    () => !this.sellerService.isCustomer() && isSoldByBank(this.currentSale.value()),
  );
  /**
   * Some functions of the edition are passed on without their object, such as
   * `getExtraDeclarations`, so an edition mustn't use `this` in them. Those that also need the
   * seller are wrapped in arrow functions.
   */
  protected readonly summarySettings: SummarySettings<VarelTopUpPolicyModel> = {
    backEnd: this.varelTopUpService,
    // The defaults for the price request are passed along, because a record opened on the summary
    // needn't have come through the price screen in this session.
    saveChangedRecord: (record) =>
      requestPriceAndSaveRecord(
        this.varelTopUpService,
        this.topUpEdition,
        record,
        setPriceRequestDefaults,
      ),
    summarySections: this.topUpEdition.summarySections,
    // Returning `undefined` means that nothing holds the sale. The `part` of the link has to equal
    // the `id` of `app-open-questions` in the template, or the link would have no target.
    findSaleHold: (record) =>
      findMissingAnswerFields(record).length
        ? {
            reason: 'Two health questions have not been answered yet',
            shortReason: 'Answers missing',
            changeLink: { label: 'Answer the questions', part: 'questions' },
          }
        : undefined,
    documentRules: this.topUpEdition.documentRules,
    getExtraDeclarations: this.topUpEdition.getExtraDeclarations,
    statusesWithoutDeclarations: this.topUpEdition.statusesWithoutDeclarations,
    // The summary supplies only the record and the call, so the seller's data is added here.
    getProposalFields: (record, call) =>
      this.topUpEdition.getProposalFields(record, call, this.sellerService),
    // Proposals that the insurer has already accepted, such as those of Tamrin's employees, aren't submitted again
    // after the customer's consent.
    submitsAfterConsent: ({ documentUpload, proposerDetailsData, quoteId }) =>
      !!proposerDetailsData.address1 &&
      documentUpload !== 'Yes' &&
      !this.proofsService.isProposalAccepted(quoteId),
    offlinePaymentRules: (record) =>
      this.topUpEdition.offlinePaymentRules(record, this.sellerService),
    canAskConsentByLink: () => true,
  };
  protected readonly salesPersonSettings: SalesPersonSettings<VarelTopUpPolicyModel> = {
    backEnd: this.varelTopUpService,
    // Reads the same two fields that `applySalesPerson` writes. Change them together, or a saved
    // salesperson wouldn't be shown again.
    getSalesPerson: ({ proposerDetailsData: { checkerId }, spName }) => ({
      code: checkerId,
      name: spName,
    }),
    applySalesPerson: (record, { code, name }) => {
      record.spName = name;
      record.proposerDetailsData.checkerId = code;
    },
  };
}
