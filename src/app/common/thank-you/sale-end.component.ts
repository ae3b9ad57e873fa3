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
import { allowLateReply } from '../backend/short-timeout';
import { findQuote } from '../backend/find-quote';
import { PolicyServicesClient } from '../backend/policy-services-client';
import { GProposal, QuoteRow, ThankYouModel } from '../common.model';
import { formatReplyDate, isDate, toDate } from '../fields/dates';
import { maskEmail, maskNumber } from '../fields/masks';
import { rupees } from '../fields/money';
import { FilesService } from '../files/files.service';
import { Fact, FactsComponent } from '../look/facts.component';
import { FamilyArtComponent } from '../look/family-art.component';
import { IconName } from '../look/icon-names';
import { IconComponent } from '../look/icon.component';
import { MessageComponent } from '../look/message.component';
import { PageComponent } from '../page/page.component';
import { fullNameOf, paymentsInWords } from '../product/describe';
import { clearSaleEnd } from '../product/sale-end';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { isPaid } from '../product/paid';
import { summaryAddress } from '../product/screen-addresses';
import { agentIn } from '../product/product';
import { SEND_FORM, proposalRequest } from '../record/proposal-request';
import { ProofsService } from '../saved-quote/proofs.service';
import { ModelDataService } from '../session/model-data.service';
import { SellerService } from '../session/seller.service';
import { consumeAgreement } from '../summary/consume-agreement';
import { RequestContent, PendingRequestsService } from '../summary/pending-requests.service';
import { SentPaymentsService } from '../summary/sent-payments.service';
import { hasAgreed, SummaryRecord } from '../summary/summary.rules';
import {
  EndAction,
  endingOf,
  isAboutPayment,
  isSaleEnd,
  isReportedPaid,
  uncheckedEnding,
} from './endings';
import { ConsentSettings, DeclarationsUpload, ThankYouSettings } from './thank-you-settings';
import { callerAddress, dueRequests, firstVisitTime, endsSale } from './thank-you.rules';

interface Action {
  label: string;
  icon?: IconName;
  /** Without it, there is nothing to press. */
  act?(): void;
}

/** Whoever has just paid would rather wait a little than read that nobody confirms it. In milliseconds */
const MAX_WAIT = 10_000;

/** How a sale ended, and what comes next. */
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
  readonly record = input.required<OpenRecord<R>>();
  readonly settings = input.required<ThankYouSettings<R>>();

  private readonly pageModels = inject(ModelDataService);
  private readonly seller = inject(SellerService);
  private readonly messages = inject(MessageService);
  private readonly router = inject(Router);
  private readonly policies = inject(PolicyServicesClient);
  private readonly files = inject(FilesService);
  private readonly pendingRequests = inject(PendingRequestsService);
  private readonly proofs = inject(ProofsService);
  private readonly sentPayments = inject(SentPaymentsService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly page = viewChild.required(PageComponent);

  private readonly reportedEnd = readReportedEnd();
  private readonly firstVisit = firstVisitTime(this.pageModels);
  private readonly quote = signal<QuoteRow | undefined>(undefined);
  /** The document for which the policy waits: "address proof". Undefined when no answer came about that. */
  private readonly missingForPolicy = signal<string | undefined>('');
  private lookUpSubscription?: Subscription;
  /** Why the last look has told nothing, until its answer comes after all. */
  protected readonly missingReplyTexts = signal<readonly string[]>([]);
  /** Whether the look-up has ended once, with or without an answer. */
  private readonly isLookedUp = signal(false);
  private readonly recheckedAt = signal<Date | undefined>(undefined);
  /** The back end does not know all yet. */
  protected readonly hasPendingRequests = signal(false);
  protected readonly busy = signal('');

  /** Some products come from the consent screen with the status that elsewhere follows a payment. */
  private readonly status = computed(() => {
    const { status } = this.reportedEnd;
    return status && status === this.record().product.consent.offlineStatus ? 'afterotp' : status;
  });
  private readonly recordQuoteId = computed(() =>
    this.record().product.quoteId(this.record().value()),
  );
  private readonly quoteId = computed(() => this.reportedEnd.quoteId || this.recordQuoteId());
  /** Banks may lead back to another browser tab, which doesn't know the sale, or knows another one. */
  private readonly isOtherQuote = computed(() => this.quoteId() !== this.recordQuoteId());
  /** After a link from the list, the record only tells to whom that went. */
  private readonly isFromList = computed(() => this.status() === 'sendLinkFromSearchScreen');
  private readonly agent = computed(() => agentIn(this.record().product, this.record().value()));
  /** Who asks about the quote. A customer has no key: the summary has left the agent's. */
  private readonly requestAgent = computed(() => {
    const seesOwnOnly = this.seller.isCustomer() || !!this.seller.visitor();
    if (seesOwnOnly && this.isOtherQuote()) return undefined; // the address may name anybody's quote
    const agent = this.agent()?.agentId
      ? this.agent()
      : this.pageModels.getPageModel('userLoginAuth');
    return agent && { ...agent, apikey: agent.apikey ?? agent.apiKey };
  });
  private readonly canLookUpQuote = computed(
    () => !!this.requestAgent()?.agentId && !!this.quoteId(),
  );
  private readonly canOpenProposal = computed(() => {
    const { consent } = this.settings();
    if (!this.quoteId()) return false;
    // People without a sign-in may have typed somebody else's number into the address.
    if (this.isOtherQuote()) return !this.seller.visitor();
    // After a link to a price, there is no address yet.
    const needsAddress = consent && endsSale(this.reportedEnd) && !this.isFromList();
    return !needsAddress || !!consent.address(this.record().value());
  });
  protected readonly ending = computed(() => {
    const status = this.status();
    if (!isSaleEnd(status) && !this.canLookUpQuote())
      return uncheckedEnding(this.canOpenProposal());
    if (isAboutPayment(status) && this.canLookUpQuote() && !this.isLookedUp()) return undefined;
    const record = this.record().value();
    const covered = () =>
      (!this.isOtherQuote() && this.settings().coveredInWords(record)) || this.quoteId();
    const recheckedAt = this.recheckedAt();
    return endingOf(status, this.quote(), covered, {
      isPaid: isAboutPayment(status) && !this.isOtherQuote() && isPaid(record),
      recheckedAt: recheckedAt && format(recheckedAt, 'HH:mm'),
      missingForPolicy: this.missingForPolicy(),
      missingAmount: this.sentPayment()?.missing,
      policiesElsewhere: this.settings().policiesElsewhere,
      startDate: this.isOtherQuote() ? '' : this.startDateToShow(record),
      hasAgreed: !this.isOtherQuote() && (hasAgreed(record) || record.offlineConsent === 'Yes'),
    });
  });

  /** Nobody tells here when a policy that is kept elsewhere is ready: its day counts also once it has come. */
  private startDateToShow(record: R): string {
    const { policiesElsewhere, startDate } = this.settings();
    const date = formatReplyDate(startDate?.(record));
    const isShown = policiesElsewhere ? isDate(date) : toDate(date) > new Date();
    return isShown ? date : '';
  }

  /** An offline payment may be less than the premium. */
  private readonly sentPayment = computed(() => {
    this.quote(); // the store is no signal
    const isOffline = ['offlinepayment', 'quotefinalize'].includes(this.status() ?? '');
    return isOffline ? this.sentPayments.lastPayment(this.quoteId()) : undefined;
  });
  protected readonly amount = computed(() => {
    const { amountLabel } = this.ending() ?? {};
    const record = this.record();
    const { isPart, missing = 0 } = this.sentPayment() ?? {};
    const isWhole = amountLabel === 'Paid' && isPart;
    const ownPremium = this.isOtherQuote() ? 0 : record.premium() - (isWhole ? 0 : missing);
    const premium = Number(this.reportedEnd.premium) || ownPremium;
    return (
      !!amountLabel &&
      premium > 0 && {
        label: amountLabel === 'Price' ? (this.sentPayment()?.payment ?? amountLabel) : amountLabel,
        sum: rupees(premium),
        year: this.isOtherQuote() ? '' : paymentsInWords(record.product, record.value()),
      }
    );
  });
  protected readonly facts = computed(() => {
    const { product, value } = this.record();
    const customer = product.customer(this.isOtherQuote() ? product.newRecord() : value());
    const { email, mobile } = customer;
    const { status, transactionNo } = this.reportedEnd;
    const facts: Fact[] = [
      ['Policy', this.quote()?.policyCode ?? ''],
      ['Quote', this.quoteId()],
      ['Transaction', transactionNo ?? ''],
      ['Payment page', isSaleEnd(status) ? '' : (status ?? '')],
      this.timeFact(),
      ['Customer', this.seller.isCustomer() ? '' : fullNameOf(customer)],
      ['E-mail', maskEmail(email)],
      ['Mobile', this.settings().hidesMobile ? '' : maskNumber(mobile)],
    ];
    return facts.filter(([, text]) => text);
  });
  protected readonly actions = computed(() => {
    const possible: Record<EndAction, Action | false> = {
      download: {
        label: 'Download the policy',
        icon: 'download-simple',
        act: () => this.downloadPolicyDoc(),
      },
      check: this.canLookUpQuote() && {
        label: 'Check again',
        act: () => this.checkAgain(),
      },
      document: {
        label: `Add the ${this.missingForPolicy()}`,
        act: () => this.navigateToSummary(),
      },
      proposal: this.canOpenProposal() && {
        label: 'Back to the proposal',
        act: () => this.navigateToSummary(),
      },
      payAgain: this.canOpenProposal() && {
        label: 'Try to pay again',
        act: () => this.navigateToSummary(),
      },
      newSale: this.seller.hasHome() && {
        label: this.seller.isCustomer() ? 'Get another quote' : 'Start a new sale',
        act: () => void this.router.navigateByUrl('/'),
      },
      close: !this.seller.hasHome() && { label: 'You can close this page' },
    };
    const caller = callerAddress(
      this.pageModels.getPageModel('ExternalReturnUrl'),
      this.quoteId(),
      this.agent()?.agentId,
    );
    const back: Action | false = !!caller && {
      label: `Back to ${new URL(caller).host}`,
      act: () => this.returnToBack(caller),
    };
    const next = this.ending()?.actions.map((step) => possible[step]) ?? [];
    return [...next, back].filter((action) => !!action);
  });

  ngOnInit(): void {
    const { consent } = this.settings();
    if (endsSale(this.reportedEnd)) this.pageModels.setPageModel('thankyouModel', this.reportedEnd);
    this.pageModels.setPageModel('status', this.reportedEnd.status);
    if (consent) this.addPendingRequests(consent);
    if (isReportedPaid(this.reportedEnd.status)) this.sentPayments.noteOnline(this.quoteId());
    void this.sendPendingRequests();
    this.getQuoteDetails();
  }

  private checkAgain(): void {
    this.page().focusTitle(); // which then tells the answer
    this.getQuoteDetails();
  }

  /** Asks the back end how far the quote has come. */
  private getQuoteDetails(): void {
    if (!this.canLookUpQuote()) return;
    const quoteId = this.quoteId();
    const isAwaited = isAboutPayment(this.status());
    const isAgain = this.isLookedUp();
    this.messages.clear();
    this.missingReplyTexts.set([]);
    if (isAwaited) this.busy.set('Checking the payment');
    const { backEnd, campaignCode } = this.settings();
    this.lookUpSubscription?.unsubscribe(); // a late failure would stand beside the newer answer
    this.lookUpSubscription = findQuote(backEnd, {
      authenticationData: this.requestAgent(),
      campaignCode,
      quoteId,
    })
      .pipe(
        allowLateReply(MAX_WAIT),
        switchMap((found) =>
          this.loadMissingForPolicy(found.ok ? found.value : undefined).pipe(
            map((lacks) => ({ found, lacks })),
          ),
        ),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(({ found, lacks }) => {
        this.busy.set('');
        this.missingReplyTexts.set(found.ok || !isAwaited ? [] : found.messages);
        if (found.ok) {
          if (isAgain) this.recheckedAt.set(new Date());
          if (found.value?.isPaymentDone === 'No') this.sentPayments.noteUnpaid(quoteId);
          this.quote.set(found.value);
          this.missingForPolicy.set(lacks);
          this.markPaid();
        }
        this.isLookedUp.set(true);
        void this.sendPendingRequests();
      });
  }

  private loadMissingForPolicy(quote: QuoteRow | undefined): Observable<string | undefined> {
    const { backEnd, documents } = this.settings();
    const isWaiting = quote?.isPaymentDone === 'Yes' && !quote.issued && !this.isOtherQuote();
    if (!documents?.missingForPolicy || !isWaiting) return of('');
    return backEnd.getDocumentDetails(quote.quoteId).pipe(
      allowLateReply(),
      map((outcome) => {
        if (!outcome.ok) return undefined;
        const onFile = outcome.value
          .map(({ fileType }) => fileType)
          .filter((type) => !this.proofs.isOfFormerProposer(quote.quoteId, type));
        return documents.missingForPolicy!(this.record().value(), onFile);
      }),
    );
  }

  /** Else the sale would be offered to whoever comes next, to go on with it. */
  private markPaid(): void {
    if (this.quote()?.isPaymentDone !== 'Yes' || this.isOtherQuote()) return;
    this.record().change((copy) => void (copy.isPaymentDone = 'Yes'));
    this.record().store();
  }

  private addPendingRequests(consent: ConsentSettings<R>): void {
    const record = this.record().value();
    const isAgreed =
      !!consent.address(record) && consumeAgreement(this.pageModels, this.recordQuoteId());
    const due = dueRequests(consent, this.reportedEnd.status, isAgreed, record.documentUpload);
    const requests: RequestContent[] = due.uploads.map((upload) => this.declarations(upload));
    if (due.proposal) {
      requests.push({ proposal: this.proposalBody(consent) });
      const paysOffline = this.reportedEnd.status === 'offlinepayment' && consent.offlinepayment;
      if (consent.uploadAfterProposal)
        requests.push(this.declarations({ ...consent.uploadAfterProposal, ...paysOffline }));
    }
    this.pendingRequests.add(this.record(), ...requests);
  }

  private proposalBody(consent: ConsentSettings<R>): GProposal {
    return {
      ...proposalRequest(this.record()),
      ...SEND_FORM,
      ...consent.proposal(this.record().value()),
    };
  }

  private declarations(upload: DeclarationsUpload): RequestContent {
    return {
      upload: {
        hasUploadFile: false,
        isDigitalUpload: true,
        declarations: 'Yes',
        quoteId: this.recordQuoteId(),
        ...upload,
      },
    };
  }

  /** Goes on when the screen closes. */
  private async sendPendingRequests(): Promise<void> {
    const isDue = this.status() === 'offlinepayment' || this.quote()?.isPaymentDone === 'Yes';
    const isPending = await this.pendingRequests.sendDue(this.record(), this.settings().backEnd, {
      isPaid: isDue && !this.isOtherQuote(),
    });
    if (this.destroyRef.destroyed) return;
    this.hasPendingRequests.set(isPending);
    this.messages.show(...this.pendingRequests.consumeRefusals(this.record()));
  }

  protected retryPendingRequests(): void {
    this.messages.clear();
    void this.sendPendingRequests();
  }

  /** Without a transaction, nobody knows when it was paid. Nor does whoever opens the receipt once more. */
  private timeFact(): Fact {
    const isPaymentTime = !!this.reportedEnd.transactionNo && !this.isOtherQuote();
    const time = isPaymentTime ? this.firstVisit : (this.recheckedAt() ?? this.firstVisit);
    return [isPaymentTime ? 'Time' : 'As of', format(time, 'dd/MM/yyyy, HH:mm')];
  }

  private downloadPolicyDoc(): void {
    const { policyCode = '', expiryDate = '' } = this.quote()!;
    this.messages.clear();
    this.busy.set('Getting the policy');
    this.policies
      .downloadPolicyDoc({ policyCode, expiryDate })
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((outcome) => {
        this.busy.set('');
        if (outcome.ok) void this.files.download(outcome.value, `${policyCode}.pdf`);
        else this.messages.show(...outcome.messages);
      });
  }

  private navigateToSummary(): void {
    const { product } = this.record();
    const id = product.plainLinks ? this.quoteId() : btoa(this.quoteId());
    const isLinked = this.isOtherQuote() || this.isFromList();
    // By the end, the summary tells that the record here isn't the quote of the link, and then forgets it.
    if (!isLinked) clearSaleEnd(this.pageModels);
    const queryParams = { quoteid: isLinked ? id : null };
    void this.router.navigate([summaryAddress(product)], { queryParams });
  }

  private returnToBack(address: string): void {
    location.assign(address);
  }
}

function readReportedEnd(): ThankYouModel {
  const { premium, status, transactionNo, quoteId } = inject(ActivatedRoute).snapshot
    .queryParams as ThankYouModel;
  return { premium, status, transactionNo, quoteId };
}
