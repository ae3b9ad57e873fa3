/*
 * Shows a quote for checking, gets the student's consent, opens the payment gateway, and records
 * the payment when the gateway returns here. On opening, the page picks the quote, stores a
 * successful payment, and has an unpaid, complete proposal priced again. The new price can
 * withdraw the consent, which decides whether the button asks for consent or opens the payment.
 * The user leaves this page for both, so whatever has to outlast the visit goes into the record,
 * the sale's local state or the page models.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { environment } from '../../../environments/environment';
import { ThankYouModel } from '../../common/common.model';
import { maskNumber } from '../../common/fields/masks';
import { formatRupees } from '../../common/fields/money';
import { FactsComponent } from '../../common/look/facts.component';
import { MessageComponent } from '../../common/look/message.component';
import { SectionComponent } from '../../common/look/section.component';
import { PageComponent } from '../../common/page/page.component';
import { QuoteBarComponent } from '../../common/page/quote-bar.component';
import { toAbsoluteUrl } from '../../common/product/absolute-url';
import { isPaid } from '../../common/product/paid';
import { getSummaryAddress } from '../../common/product/screen-addresses';
import { CurrentSale } from '../../common/record/current-sale';
import { MessageService } from '../../common/record/message.service';
import { ProofsService } from '../../common/saved-quote/proofs.service';
import { Globals } from '../../common/session/globals';
import { ModelDataService } from '../../common/session/model-data.service';
import { AnswersComponent } from '../../common/summary/answers.component';
import { DeclarationsComponent } from '../../common/summary/declarations.component';
import { openPaymentGateway } from '../../common/summary/payment-gateway';
import { hashShownProposal } from '../../common/summary/shown-proposal';
import { clearInvalidConsentProofs, readConsentProofs } from '../../common/summary/summary.rules';
import { OlvaneModel } from '../olvane.model';
import { OLVANE } from '../olvane.product';
import { applyPriceAndUpdateConsent, findFirstIncompleteScreen } from '../olvane.rules';
import { OlvaneService } from '../olvane.service';
import { resumeSuspendedQuote } from '../suspended-quotes';
import { createOlvaneSummarySections } from './sections';

/** Summary, consent and payment of a quote. The payment gateway returns to this page. */
@Component({
  selector: 'app-policy-summary',
  imports: [
    AnswersComponent,
    DeclarationsComponent,
    FactsComponent,
    MatButton,
    MessageComponent,
    PageComponent,
    QuoteBarComponent,
    RouterLink,
    SectionComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (!currentSale.wasRestoredFromStorage) {
      <ui-page
        title="This quote is not available here"
        intro="If you have just paid, check the bank account before you pay again."
        [productName]="currentSale.product.name"
      >
        <ui-facts [facts]="[['Quote', gatewayResult.quoteId ?? '']]" />
      </ui-page>
    } @else {
      @let proposal = currentSale.value();
      <ui-page
        [title]="pageTitle()"
        [intro]="'Quote ' + proposal.quoteId"
        [currentSale]="currentSale"
        [backAddress]="isPaid() ? '/' : ''"
      >
        @if (isPaid()) {
          <ui-message top kind="ok">
            Write down or photograph the quote number and the transaction number. We can't show them
            again
          </ui-message>
        } @else if (isBackFromGateway) {
          <ui-message top kind="warn">
            The payment has not been confirmed. Check the bank account before you pay again
          </ui-message>
        } @else if (proposal.otpVerified) {
          <ui-message top kind="ok">
            <p>
              {{ proposal.strFirstName }} agreed with a code sent to
              {{ maskNumber(proposal.strMobileNo) }}
            </p>
            <p>Only the payment is left</p>
          </ui-message>
        }
        @if (hasPriceChanged()) {
          <ui-message top kind="warn">
            The price has changed to {{ priceText() }}, so the student has to agree again
          </ui-message>
        }

        @for (section of summarySections(); track section.heading) {
          <ui-section [heading]="section.heading">
            @if (!isPaid() && !firstIncompleteScreen) {
              <a
                matButton
                head
                [routerLink]="currentSale.product.root + '/' + section.screen"
                [attr.aria-label]="'Change: ' + section.heading"
                >Change</a
              >
            }
            @if (section.answers; as questions) {
              <ui-answers [questions]="questions" />
            } @else {
              <ui-facts [facts]="section.facts" />
            }
          </ui-section>
        }

        @if (!proposal.otpVerified && !firstIncompleteScreen) {
          <ui-section heading="Declarations">
            <ui-declarations
              [(declarationTicks)]="declarationTicks"
              [termsFileName]="currentSale.product.terms!"
            />
          </ui-section>
        }

        @if (isPaid()) {
          <a matButton="filled" routerLink="/">Start a new sale</a>
        } @else {
          <ui-quote-bar
            [buttonLabel]="continueButtonLabel()"
            [currentSale]="currentSale"
            (buttonClicked)="continueSale()"
          />
        }
      </ui-page>
    }
  `,
})
export default class PolicySummaryComponent {
  private readonly olvaneService = inject(OlvaneService);
  private readonly pageModels = inject(ModelDataService);
  private readonly proofsService = inject(ProofsService);
  private readonly messageService = inject(MessageService);
  private readonly globals = inject(Globals);
  private readonly router = inject(Router);
  /**
   * Undefined while the template leaves the declarations out, for example once the student has
   * agreed.
   */
  private readonly declarationsComponent = viewChild(DeclarationsComponent);

  /**
   * Taken from the address as it was when the page opened. Without parameters this is an empty
   * object, so the code below allows for missing fields.
   */
  protected readonly gatewayResult: ThankYouModel = inject(ActivatedRoute).snapshot.queryParams;
  /**
   * Has to stay below `pageModels` and `gatewayResult`, which the method reads, and above the
   * fields that read the sale. Initializers run from top to bottom.
   */
  protected readonly currentSale = this.openGatewayQuoteOrCurrent();
  /**
   * Whether the user has returned from the payment gateway. The gateway's URL parameters are missing if the user came
   * back through the home screen.
   */
  protected readonly isBackFromGateway =
    Object.keys(this.gatewayResult).length > 0 || !!this.currentSale.localState.wasAtGateway;
  /**
   * A plain value is enough, because the price and the payment written on this page don't affect
   * the answers or the nominee that the check reads.
   */
  protected readonly firstIncompleteScreen = findFirstIncompleteScreen(this.currentSale.value());
  protected readonly maskNumber = maskNumber;
  /**
   * This call also removes the stored ticks, so it can't be repeated to get them again.
   */
  protected readonly declarationTicks = signal(this.restoreDeclarationTicks());
  /** Whether the price has changed since the student agreed to it. */
  protected readonly hasPriceChanged = signal(false);

  /**
   * Without `this`, the inner `isPaid` is the imported function and not this signal.
   */
  protected readonly isPaid = computed(() => isPaid(this.currentSale.value()));
  protected readonly priceText = computed(() => formatRupees(this.currentSale.premium()));
  protected readonly summarySections = computed(() =>
    createOlvaneSummarySections(this.currentSale.value()),
  );
  /**
   * Payment is tested first, so a paid quote is never titled as incomplete.
   */
  protected readonly pageTitle = computed(() => {
    if (this.isPaid()) return 'The premium has been paid';
    return this.firstIncompleteScreen ? 'Some details are missing' : 'Check and pay';
  });
  /**
   * The cases have the same order as the branches of `continueSale`. Change both together, or the
   * button will do something other than its label says.
   */
  protected readonly continueButtonLabel = computed(() => {
    if (this.firstIncompleteScreen) return 'Complete the details';
    return this.currentSale.value().otpVerified ? 'Pay now' : 'Ask for consent';
  });

  constructor() {
    // Without a stored quote, the page just says that the quote is not available, and there is
    // nothing to pay or to price.
    if (!this.currentSale.wasRestoredFromStorage) return;
    // Has to come before the next test, so that a quote whose payment has just been recorded is
    // not priced again.
    this.storePaymentIfSuccessful();
    if (this.isPaid() || this.firstIncompleteScreen) return;
    this.currentSale.updateLocalState({ isComplete: true });
    this.repriceProposal();
  }

  /**
   * Opens the quote that the gateway's URL parameters name, even if the home screen has suspended it. If they name
   * none, opens the current quote.
   */
  private openGatewayQuoteOrCurrent(): CurrentSale<OlvaneModel> {
    // The suspended quote has to be resumed before the sale is created, or the sale would open the
    // quote that was current until now.
    if (this.gatewayResult.quoteId)
      resumeSuspendedQuote(this.pageModels, this.gatewayResult.quoteId);
    return new CurrentSale(OLVANE);
  }

  /**
   * Returns the ticks from before the consent page, if the student comes straight back from there. Otherwise, the
   * student has to tick the declarations again.
   */
  private restoreDeclarationTicks(): readonly boolean[] {
    // Read and removed in one go, so the ticks serve for a single return.
    const storedTicks = this.pageModels.getPageModel('declarationTicks');
    this.pageModels.removeModel('declarationTicks');
    // The quote number keeps the ticks of one quote from appearing on another. If nothing was
    // stored, the comparison fails and the list is empty.
    return storedTicks?.quoteId === this.currentSale.value().quoteId ? storedTicks.ticks : [];
  }

  /**
   * A payment counts only if the quote is unpaid, the parameters belong to it and the status means
   * success. If they name quote B while A is open, nothing is stored. Opening the return address
   * again changes nothing either, because the quote is already paid.
   */
  private storePaymentIfSuccessful(): void {
    const { quoteId, status = '', transactionNo } = this.gatewayResult;
    const { localState, value } = this.currentSale;
    // If the gateway omits the quote number, the payment belongs to the quote whose payment page was opened.
    const isForThisQuote = quoteId ? quoteId === value().quoteId : !!localState.wasAtGateway;
    // Upper and lower case don't matter. A missing status defaults to '', so the conversion can't
    // fail.
    const isPaymentSuccessful =
      status.toLowerCase() === environment.olvane.paidStatus.toLowerCase();
    if (this.isPaid() || !isForThisQuote || !isPaymentSuccessful) return;
    this.currentSale.editRecord((copy) => {
      copy.isPaymentDone = 'Yes';
      copy.transactionNumber = transactionNo ?? '';
    });
    // Stored right after the edit, so that the payment doesn't depend on a later save.
    this.currentSale.storeRecord();
    this.pageModels.setPageModel('reportedEnd', this.gatewayResult);
  }

  /**
   * Requests the price again. Accepts a reply without a price, because the insurer may refuse the proposal until the
   * student has agreed. Keeps the quote number, because the consent and the payment refer to it.
   */
  private repriceProposal(): void {
    this.currentSale.reprice({
      busyText: 'Getting the price',
      send: (record) => this.olvaneService.getCalculatePreminumService(record, 'anything'),
      applyReply: (record, price) => {
        // With the old quote number put back, this function compares the number with itself and
        // leaves the consent alone. If the reply names quote B for quote A, the new amounts are
        // stored under A, and the next call decides about the consent.
        applyPriceAndUpdateConsent(record, { ...price, quoteId: record.quoteId });
        // Needs the new price in the record, and has to precede the test of `otpVerified` below,
        // which relies on its result.
        this.updateConsentAndPriceNotice(record);
        this.currentSale.updateLocalState({ isUnsaved: false });
        if (record.otpVerified) this.currentSale.updateLocalState({ formers: undefined }); // the student has agreed to the new names, so the app needn't warn about replaced people
      },
    });
  }

  /**
   * Clears the consent if the proposal has changed since the student agreed to it. Shows a notice if the price has
   * changed.
   */
  private updateConsentAndPriceNotice(record: OlvaneModel): void {
    // Copied before the proofs are checked, because that step can clear `otpVerified` in the
    // record, and the old value is needed afterwards.
    const { otpVerified, quoteId } = record;
    // The sections are built from the record passed in, which already has the new price, and not
    // taken from `summarySections`.
    const shownProposal = hashShownProposal(OLVANE, createOlvaneSummarySections(record), record);
    clearInvalidConsentProofs(
      record,
      this.proofsService.revalidateAndStoreProofs(
        quoteId,
        shownProposal,
        readConsentProofs(record, otpVerified),
      ),
    );
    // Ticks made for the earlier proposal don't count for the changed one. If there was no consent
    // before, the user's current ticks stay.
    if (otpVerified && !record.otpVerified) this.declarationTicks.set([]);
    // If the student agreed to 118 and the premium is now 120, the notice appears. Without an
    // agreed proposal, the shown one is compared with itself, so there is no notice.
    this.hasPriceChanged.set(
      (this.proofsService.getAgreedProposal(quoteId) ?? shownProposal).premium !==
        shownProposal.premium,
    );
  }

  protected continueSale(): void {
    // Ignores clicks while the price is being fetched or the payment page is opening, so that
    // nobody agrees to or pays an outdated price.
    if (this.currentSale.busyText()) return;
    this.messageService.clear();
    if (this.firstIncompleteScreen)
      void this.router.navigateByUrl(`${OLVANE.root}/${this.firstIncompleteScreen}`);
    else if (this.currentSale.value().otpVerified) this.openPaymentPage();
    else this.askForConsent();
  }

  private askForConsent(): void {
    // The component exists here, because this method runs only when no consent is given and no
    // screen is incomplete, which is also when the template shows the declarations.
    const declarations = this.declarationsComponent()!;
    if (!declarations.areAllDeclarationsTicked()) return declarations.showMissingDeclarations();
    const { quoteId } = this.currentSale.value();
    // Leaving for the consent page destroys this component, so the ticks are kept for
    // `restoreDeclarationTicks`, with the quote number that it compares.
    this.pageModels.setPageModel('declarationTicks', { quoteId, ticks: this.declarationTicks() });
    this.currentSale.updateLocalState({ sections: this.summarySections() });
    const productName = OLVANE.consent.key;
    void this.router.navigate(['/otp'], { queryParams: { productName } });
  }

  private openPaymentPage(): void {
    // Also makes `continueSale` ignore a second click.
    this.currentSale.busyText.set('Opening the payment page');
    // Has to be set before the browser leaves. On return it shows that the user was at the
    // gateway, and it ties the payment to this quote if the gateway omits the quote number.
    this.currentSale.updateLocalState({ wasAtGateway: true });
    const { quoteId, strEmail, strFirstName, strMobileNo } = this.currentSale.value();
    // The return address is absolute, because a relative one would be resolved against the
    // gateway's own address.
    openPaymentGateway(`${this.globals.DUZ_DV_PG_PATH}/paymentgateway`, {
      quoteId,
      premium: String(this.currentSale.premium()),
      firstName: strFirstName,
      emailId: strEmail,
      mobileNumber: strMobileNo,
      returnUrl: toAbsoluteUrl(getSummaryAddress(OLVANE)),
    });
  }
}
