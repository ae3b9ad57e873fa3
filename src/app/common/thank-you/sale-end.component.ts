import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  OnInit,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { ActivatedRoute, Router } from '@angular/router';
import { format } from 'date-fns';
import { map, Observable, of, Subscription, switchMap } from 'rxjs';
import { emitNoReplyThenLateReply } from '../backend/short-timeout';
import { findQuoteById } from '../backend/find-quote';
import { PolicyServicesClient } from '../backend/policy-services-client';
import { GProposal, QuoteRow, ThankYouModel } from '../common.model';
import { formatDateFromReply, isValidDate, parseDate } from '../fields/dates';
import { maskEmail, maskNumber } from '../fields/masks';
import { formatRupees } from '../fields/money';
import { FilesService } from '../files/files.service';
import { Fact, FactsComponent } from '../look/facts.component';
import { FamilyArtComponent } from '../look/family-art.component';
import { IconName } from '../look/icon-names';
import { IconComponent } from '../look/icon.component';
import { MessageComponent } from '../look/message.component';
import { PageComponent } from '../page/page.component';
import { getFullName, describeInstalments } from '../product/describe';
import { clearThankYouPageState } from '../product/sale-end';
import { MessageService } from '../record/message.service';
import { CurrentSale } from '../record/current-sale';
import { isPaid } from '../product/paid';
import { getSummaryAddress } from '../product/screen-addresses';
import { getRecordAgent } from '../product/product';
import { SEND_FORM_FIELDS, createBaseProposalRequest } from '../record/proposal-request';
import { ProofsService } from '../saved-quote/proofs.service';
import { ModelDataService } from '../session/model-data.service';
import { SellerService } from '../session/seller.service';
import { consumeAgreement } from '../summary/consume-agreement';
import { RequestContent, PendingRequestsService } from '../summary/pending-requests.service';
import { SentPaymentsService } from '../summary/sent-payments.service';
import { hasCustomerAgreed, SummaryRecord } from '../summary/summary.rules';
import {
  EndingAction,
  createSaleEnding,
  needsPaymentCheck,
  isSaleEndStatus,
  isPaymentSuccessStatus,
  createUncheckedPaymentEnding,
} from './endings';
import { ConsentSettings, DeclarationsUpload, ThankYouSettings } from './thank-you-settings';
import {
  createCallerReturnUrl,
  findRequestsDueAfterConsent,
  getOrStoreFirstThankYouVisitTime,
  isSaleOver,
} from './thank-you.rules';

interface EndingButton {
  label: string;
  icon?: IconName;
  /** If undefined, the label is shown as plain text, not as a button. */
  onClick?(): void;
}

/**
 * How long the page waits for the back end before it says that the payment isn't confirmed. This is longer than on
 * other pages, because the message worries customers who have paid.
 */
const MAX_WAIT_MS = 10_000;

/** The thank-you page, which says how the sale has ended and offers the next steps. */
@Component({
  selector: 'ui-sale-end',
  imports: [
    FactsComponent,
    FamilyArtComponent,
    IconComponent,
    MatButton,
    MessageComponent,
    PageComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './sale-end.component.html',
  styleUrl: './sale-end.component.css',
})
export class SaleEndComponent<R extends Partial<SummaryRecord>> implements OnInit {
  readonly currentSale = input.required<CurrentSale<R>>();
  readonly thankYouSettings = input.required<ThankYouSettings<R>>();

  private readonly pageModels = inject(ModelDataService);
  private readonly sellerService = inject(SellerService);
  private readonly messageService = inject(MessageService);
  private readonly router = inject(Router);
  private readonly policyServicesClient = inject(PolicyServicesClient);
  private readonly filesService = inject(FilesService);
  private readonly pendingRequestsService = inject(PendingRequestsService);
  private readonly proofsService = inject(ProofsService);
  private readonly sentPaymentsService = inject(SentPaymentsService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly pageComponent = viewChild.required(PageComponent);

  private readonly reportedSaleEnd = readReportedSaleEnd();
  private readonly firstVisitedAt = getOrStoreFirstThankYouVisitTime(this.pageModels);
  private readonly foundQuote = signal<QuoteRow | undefined>(undefined);
  /**
   * The document that the policy still needs, such as "address proof". '' if none is missing, undefined if that is
   * unknown.
   */
  private readonly missingPolicyDocument = signal<string | undefined>('');
  private quoteLookUpSubscription?: Subscription;
  /**
   * Error messages that say why the app doesn't know whether the premium is paid. Cleared when a late reply arrives.
   */
  protected readonly quoteLookUpErrorTexts = signal<readonly string[]>([]);
  /** Also true if the back end hasn't replied in time. */
  private readonly hasFirstQuoteLookUpEnded = signal(false);
  private readonly paymentRecheckedAt = signal<Date | undefined>(undefined);
  /** If true, the page offers to send the proposal and the declarations again. */
  protected readonly hasPendingRequests = signal(false);
  protected readonly busyText = signal('');

  /**
   * The status in the URL. If the customer has only agreed to an offline payment, some products use "offlinepayment",
   * which is replaced with "afterotp" here.
   */
  private readonly saleEndStatus = computed(() => {
    const { status } = this.reportedSaleEnd;
    return status && status === this.currentSale().product.consent.offlineStatus
      ? 'afterotp'
      : status;
  });
  private readonly recordQuoteId = computed(() =>
    this.currentSale().product.quoteId(this.currentSale().value()),
  );
  private readonly quoteId = computed(() => this.reportedSaleEnd.quoteId || this.recordQuoteId());
  /**
   * Whether the quote number in the URL isn't the one in the record. This happens if a payment page returns the user to
   * a browser tab without the record.
   */
  private readonly isQuoteNotInRecord = computed(() => this.quoteId() !== this.recordQuoteId());
  /** Whether a link was sent from the list of quotes. The record then contains only the recipient of the link. */
  private readonly wasLinkSentFromList = computed(
    () => this.saleEndStatus() === 'sendLinkFromSearchScreen',
  );
  private readonly quoteAgent = computed(() =>
    getRecordAgent(this.currentSale().product, this.currentSale().value()),
  );
  /**
   * The agent in whose name the back end is asked about the quote. If the record has no agent, this is the agent that
   * the summary page has stored.
   */
  private readonly agentForQuoteLookUp = computed(() => {
    const canSeeOwnQuoteOnly =
      this.sellerService.isCustomer() || !!this.sellerService.getPartnerSession();
    if (canSeeOwnQuoteOnly && this.isQuoteNotInRecord()) return undefined; // the address could name another customer's quote
    const agent = this.quoteAgent()?.agentId
      ? this.quoteAgent()
      : this.pageModels.getPageModel('quoteAgent');
    return agent && { ...agent, apikey: agent.apikey ?? agent.apiKey };
  });
  private readonly canLookUpQuote = computed(
    () => !!this.agentForQuoteLookUp()?.agentId && !!this.quoteId(),
  );
  private readonly canOpenProposal = computed(() => {
    const { consent } = this.thankYouSettings();
    if (!this.quoteId()) return false;
    // Users without a sign-in may have typed another customer's quote number into the URL
    if (this.isQuoteNotInRecord()) return !this.sellerService.getPartnerSession();
    // Usually, there is no proposal to open until the proposer's address is known. Users who have just sent a link for
    // a price, or from the list of quotes, can go back anyway.
    const needsProposerAddress =
      consent && isSaleOver(this.reportedSaleEnd) && !this.wasLinkSentFromList();
    return !needsProposerAddress || !!consent.getProposerAddress(this.currentSale().value());
  });
  protected readonly saleEnding = computed(() => {
    const status = this.saleEndStatus();
    if (!isSaleEndStatus(status) && !this.canLookUpQuote())
      return createUncheckedPaymentEnding(this.canOpenProposal());
    if (needsPaymentCheck(status) && this.canLookUpQuote() && !this.hasFirstQuoteLookUpEnded())
      return undefined;
    const record = this.currentSale().value();
    const getCoveredText = () =>
      (!this.isQuoteNotInRecord() && this.thankYouSettings().getCoveredText(record)) ||
      this.quoteId();
    const paymentRecheckedAt = this.paymentRecheckedAt();
    return createSaleEnding(status, this.foundQuote(), getCoveredText, {
      isPaid: needsPaymentCheck(status) && !this.isQuoteNotInRecord() && isPaid(record),
      paymentRecheckedAt: paymentRecheckedAt && format(paymentRecheckedAt, 'HH:mm'),
      missingPolicyDocument: this.missingPolicyDocument(),
      missingAmount: this.lastSentPayment()?.missing,
      arePoliciesIssuedElsewhere: this.thankYouSettings().arePoliciesIssuedElsewhere,
      startDate: this.isQuoteNotInRecord() ? '' : this.getStartDateToShow(record),
      hasAgreed:
        !this.isQuoteNotInRecord() &&
        (hasCustomerAgreed(record) || record.offlineConsent === 'Yes'),
    });
  });

  /**
   * Returns the start date of the cover, or '' if the page doesn't show it. A past date is shown only for policies that
   * are issued outside this app.
   */
  private getStartDateToShow(record: R): string {
    const { arePoliciesIssuedElsewhere, getStartDate } = this.thankYouSettings();
    const date = formatDateFromReply(getStartDate?.(record));
    const isShown = arePoliciesIssuedElsewhere ? isValidDate(date) : parseDate(date) > new Date();
    return isShown ? date : '';
  }

  /** The last offline payment for this quote. It may be less than the premium. */
  private readonly lastSentPayment = computed(() => {
    this.foundQuote(); // computed again after each check, because session storage is no signal
    const isOffline = ['offlinepayment', 'quotefinalize'].includes(this.saleEndStatus() ?? '');
    return isOffline ? this.sentPaymentsService.getLastSentPayment(this.quoteId()) : undefined;
  });
  protected readonly premiumWithLabel = computed(() => {
    const { amountLabel } = this.saleEnding() ?? {};
    const currentSale = this.currentSale();
    const { isPart, missing = 0 } = this.lastSentPayment() ?? {};
    const showsWholePremium = amountLabel === 'Paid' && isPart;
    const recordPremium = this.isQuoteNotInRecord()
      ? 0
      : currentSale.premium() - (showsWholePremium ? 0 : missing);
    const premium = Number(this.reportedSaleEnd.premium) || recordPremium;
    return (
      !!amountLabel &&
      premium > 0 && {
        label:
          amountLabel === 'Price' ? (this.lastSentPayment()?.payment ?? amountLabel) : amountLabel,
        sum: formatRupees(premium),
        instalmentsText: this.isQuoteNotInRecord()
          ? ''
          : describeInstalments(currentSale.product, currentSale.value()),
      }
    );
  });
  protected readonly saleFacts = computed(() => {
    const { product, value } = this.currentSale();
    const customer = product.customer(this.isQuoteNotInRecord() ? product.newRecord() : value());
    const { email, mobile } = customer;
    const { status, transactionNo } = this.reportedSaleEnd;
    const facts: Fact[] = [
      ['Policy', this.foundQuote()?.policyCode ?? ''],
      ['Quote', this.quoteId()],
      ['Transaction', transactionNo ?? ''],
      ['Payment page', isSaleEndStatus(status) ? '' : (status ?? '')],
      this.createTimeFact(),
      ['Customer', this.sellerService.isCustomer() ? '' : getFullName(customer)],
      ['E-mail', maskEmail(email)],
      ['Mobile', this.thankYouSettings().hidesMobileNumber ? '' : maskNumber(mobile)],
    ];
    return facts.filter(([, text]) => text);
  });
  protected readonly endingButtons = computed(() => {
    const buttonsByAction: Record<EndingAction, EndingButton | false> = {
      download: {
        label: 'Download the policy',
        icon: 'download-simple',
        onClick: () => this.downloadPolicyDoc(),
      },
      check: this.canLookUpQuote() && {
        label: 'Check again',
        onClick: () => this.recheckQuote(),
      },
      document: {
        label: `Add the ${this.missingPolicyDocument()}`,
        onClick: () => this.navigateToSummary(),
      },
      proposal: this.canOpenProposal() && {
        label: 'Back to the proposal',
        onClick: () => this.navigateToSummary(),
      },
      payAgain: this.canOpenProposal() && {
        label: 'Try to pay again',
        onClick: () => this.navigateToSummary(),
      },
      newSale: this.sellerService.canOpenHomeScreen() && {
        label: this.sellerService.isCustomer() ? 'Get another quote' : 'Start a new sale',
        onClick: () => void this.router.navigateByUrl('/'),
      },
      close: !this.sellerService.canOpenHomeScreen() && { label: 'You can close this page' },
    };
    const callerUrl = createCallerReturnUrl(
      this.pageModels.getPageModel('ExternalReturnUrl'),
      this.quoteId(),
      this.quoteAgent()?.agentId,
    );
    const backButton: EndingButton | false = !!callerUrl && {
      label: `Back to ${new URL(callerUrl).host}`,
      onClick: () => this.returnToBack(callerUrl),
    };
    const actionButtons = this.saleEnding()?.actions.map((step) => buttonsByAction[step]) ?? [];
    return [...actionButtons, backButton].filter((action) => !!action);
  });

  ngOnInit(): void {
    const { consent } = this.thankYouSettings();
    if (isSaleOver(this.reportedSaleEnd))
      this.pageModels.setPageModel('reportedEnd', this.reportedSaleEnd);
    this.pageModels.setPageModel('reportedStatus', this.reportedSaleEnd.status);
    if (consent) this.addPendingConsentRequests(consent);
    if (isPaymentSuccessStatus(this.reportedSaleEnd.status))
      this.sentPaymentsService.storeReportedOnlinePayment(this.quoteId());
    void this.sendPendingRequests();
    this.getQuoteDetails();
  }

  private recheckQuote(): void {
    this.pageComponent().focusTitle(); // the title is about to show the result
    this.getQuoteDetails();
  }

  /** Asks the back end whether the premium is paid and the policy is issued. */
  private getQuoteDetails(): void {
    if (!this.canLookUpQuote()) return;
    const quoteId = this.quoteId();
    const isPaymentCheckNeeded = needsPaymentCheck(this.saleEndStatus());
    const isRecheck = this.hasFirstQuoteLookUpEnded();
    this.messageService.clear();
    this.quoteLookUpErrorTexts.set([]);
    if (isPaymentCheckNeeded) this.busyText.set('Checking the payment');
    const { backEnd, campaignCode } = this.thankYouSettings();
    this.quoteLookUpSubscription?.unsubscribe(); // a late failure would appear next to the newer result
    this.quoteLookUpSubscription = findQuoteById(backEnd, {
      authenticationData: this.agentForQuoteLookUp(),
      campaignCode,
      quoteId,
    })
      .pipe(
        emitNoReplyThenLateReply(MAX_WAIT_MS),
        switchMap((quoteOutcome) =>
          this.findMissingPolicyDocument(quoteOutcome.ok ? quoteOutcome.value : undefined).pipe(
            map((missingDocument) => ({ found: quoteOutcome, lacks: missingDocument })),
          ),
        ),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(({ found: quoteOutcome, lacks: missingDocument }) => {
        this.busyText.set('');
        this.quoteLookUpErrorTexts.set(
          quoteOutcome.ok || !isPaymentCheckNeeded ? [] : quoteOutcome.messages,
        );
        if (quoteOutcome.ok) {
          if (isRecheck) this.paymentRecheckedAt.set(new Date());
          if (quoteOutcome.value?.isPaymentDone === 'No')
            this.sentPaymentsService.markLastPaymentAsPartial(quoteId);
          this.foundQuote.set(quoteOutcome.value);
          this.missingPolicyDocument.set(missingDocument);
          this.markRecordPaidIfConfirmed();
        }
        this.hasFirstQuoteLookUpEnded.set(true);
        void this.sendPendingRequests();
      });
  }

  private findMissingPolicyDocument(quote: QuoteRow | undefined): Observable<string | undefined> {
    const { backEnd, documentRules } = this.thankYouSettings();
    const isWaitingForPolicy =
      quote?.isPaymentDone === 'Yes' && !quote.issued && !this.isQuoteNotInRecord();
    if (!documentRules?.getMissingPolicyDocument || !isWaitingForPolicy) return of('');
    return backEnd.getDocumentDetails(quote.quoteId).pipe(
      emitNoReplyThenLateReply(),
      map((outcome) => {
        if (!outcome.ok) return undefined;
        const typesOnFile = outcome.value
          .map(({ fileType }) => fileType)
          .filter((type) => !this.proofsService.isDocumentOfFormerProposer(quote.quoteId, type));
        return documentRules.getMissingPolicyDocument!(this.currentSale().value(), typesOnFile);
      }),
    );
  }

  /** Prevents the app from offering to continue a sale that is already paid. */
  private markRecordPaidIfConfirmed(): void {
    if (this.foundQuote()?.isPaymentDone !== 'Yes' || this.isQuoteNotInRecord()) return;
    this.currentSale().editRecord((copy) => void (copy.isPaymentDone = 'Yes'));
    this.currentSale().storeRecord();
  }

  private addPendingConsentRequests(consent: ConsentSettings<R>): void {
    const record = this.currentSale().value();
    const hasJustAgreed =
      !!consent.getProposerAddress(record) &&
      consumeAgreement(this.pageModels, this.recordQuoteId());
    const dueRequests = findRequestsDueAfterConsent(
      consent,
      this.reportedSaleEnd.status,
      hasJustAgreed,
      record.documentUpload,
    );
    const requests: RequestContent[] = dueRequests.uploads.map((upload) =>
      this.createDeclarationsRequest(upload),
    );
    if (dueRequests.proposal) {
      requests.push({ proposal: this.createProposalFormRequest(consent) });
      const offlinePaymentUploadFields =
        this.reportedSaleEnd.status === 'offlinepayment' &&
        consent.declarationsUploadAfterOfflinePayment;
      if (consent.declarationsUploadAfterProposal)
        requests.push(
          this.createDeclarationsRequest({
            ...consent.declarationsUploadAfterProposal,
            ...offlinePaymentUploadFields,
          }),
        );
    }
    this.pendingRequestsService.addPendingRequests(this.currentSale(), ...requests);
  }

  private createProposalFormRequest(consent: ConsentSettings<R>): GProposal {
    return {
      ...createBaseProposalRequest(this.currentSale()),
      ...SEND_FORM_FIELDS,
      ...consent.getProposalFields(this.currentSale().value()),
    };
  }

  private createDeclarationsRequest(extraUploadFields: DeclarationsUpload): RequestContent {
    return {
      upload: {
        hasUploadFile: false,
        isDigitalUpload: true,
        declarations: 'Yes',
        quoteId: this.recordQuoteId(),
        ...extraUploadFields,
      },
    };
  }

  /** The requests continue even if the user leaves the page. */
  private async sendPendingRequests(): Promise<void> {
    const isPaymentRecorded =
      this.saleEndStatus() === 'offlinepayment' || this.foundQuote()?.isPaymentDone === 'Yes';
    const isPending = await this.pendingRequestsService.sendDueRequests(
      this.currentSale(),
      this.thankYouSettings().backEnd,
      {
        isPaid: isPaymentRecorded && !this.isQuoteNotInRecord(),
      },
    );
    if (this.destroyRef.destroyed) return;
    this.hasPendingRequests.set(isPending);
    this.messageService.show(
      ...this.pendingRequestsService.consumeRefusalMessages(this.currentSale()),
    );
  }

  protected retryPendingRequests(): void {
    this.messageService.clear();
    void this.sendPendingRequests();
  }

  /**
   * Returns the time of the payment. If the URL has no transaction number for the quote in the record, returns the time
   * of the last payment check instead.
   */
  private createTimeFact(): Fact {
    const isPaymentTime = !!this.reportedSaleEnd.transactionNo && !this.isQuoteNotInRecord();
    const time = isPaymentTime
      ? this.firstVisitedAt
      : (this.paymentRecheckedAt() ?? this.firstVisitedAt);
    return [isPaymentTime ? 'Time' : 'As of', format(time, 'dd/MM/yyyy, HH:mm')];
  }

  private downloadPolicyDoc(): void {
    const { policyCode = '', expiryDate = '' } = this.foundQuote()!;
    this.messageService.clear();
    this.busyText.set('Getting the policy');
    this.policyServicesClient
      .downloadPolicyDoc({ policyCode, expiryDate })
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((outcome) => {
        this.busyText.set('');
        if (outcome.ok) void this.filesService.downloadDocument(outcome.value, `${policyCode}.pdf`);
        else this.messageService.show(...outcome.messages);
      });
  }

  private navigateToSummary(): void {
    const { product } = this.currentSale();
    const quoteIdForUrl = product.plainLinks ? this.quoteId() : btoa(this.quoteId());
    const loadsQuoteFromUrl = this.isQuoteNotInRecord() || this.wasLinkSentFromList();
    // After `clearThankYouPageState`, the summary shows the record in this browser. Otherwise, it loads the quote in the URL.
    if (!loadsQuoteFromUrl) clearThankYouPageState(this.pageModels);
    const queryParams = { quoteid: loadsQuoteFromUrl ? quoteIdForUrl : null };
    void this.router.navigate([getSummaryAddress(product)], { queryParams });
  }

  private returnToBack(address: string): void {
    location.assign(address);
  }
}

function readReportedSaleEnd(): ThankYouModel {
  const { premium, status, transactionNo, quoteId } = inject(ActivatedRoute).snapshot
    .queryParams as ThankYouModel;
  return { premium, status, transactionNo, quoteId };
}
