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
import { brieflyAtFirst } from '../backend/briefly';
import { findQuote } from '../backend/find-quote';
import { PolicyServicesClient } from '../backend/policy-services-client';
import { GProposal, QuoteRow, ThankYouModel } from '../common.model';
import { dayIn, isDate, toDate } from '../fields/dates';
import { maskEmail, maskTail } from '../fields/masks';
import { rupees } from '../fields/money';
import { FilesService } from '../files/files.service';
import { Fact, FactsComponent } from '../look/facts.component';
import { FamilyArtComponent } from '../look/family-art.component';
import { IconName } from '../look/icon-names';
import { IconComponent } from '../look/icon.component';
import { MessageComponent } from '../look/message.component';
import { PageComponent } from '../page/page.component';
import { fullNameOf, yearInWords } from '../record/describe';
import { forgetEnd } from '../record/ended-sale';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { isPaid } from '../record/paid';
import { summaryOf } from '../record/place';
import { agentIn } from '../record/product';
import { HAND_IN, proposalRequest } from '../record/proposal-request';
import { ProofsService } from '../record/proofs.service';
import { ModelDataService } from '../session/model-data.service';
import { SellerService } from '../session/seller.service';
import { takeAgreement } from '../summary/just-agreed';
import { OwedRequest, OwedService } from '../summary/owed.service';
import { SentPaymentsService } from '../summary/sent-payments.service';
import { hasAgreed, SummaryRecord } from '../summary/summary.rules';
import { EndAction, endingOf, isAboutPayment, isOwnEnd, isReportedPaid, unasked } from './endings';
import { ConsentSettings, Declarations, ThankYouSettings } from './thank-you-settings';
import { callerAddress, dutiesOf, firstVisit, isKept } from './thank-you.rules';

interface Action {
  label: string;
  icon?: IconName;
  /** Without it, there is nothing to press. */
  act?(): void;
}

/** Whoever has just paid would rather wait a little than read that nobody confirms it. In milliseconds */
const MOST = 10_000;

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

  private readonly pages = inject(ModelDataService);
  private readonly seller = inject(SellerService);
  private readonly messages = inject(MessageService);
  private readonly router = inject(Router);
  private readonly policies = inject(PolicyServicesClient);
  private readonly files = inject(FilesService);
  private readonly owed = inject(OwedService);
  private readonly proofs = inject(ProofsService);
  private readonly sentPayments = inject(SentPaymentsService);
  private readonly screen = inject(DestroyRef);
  private readonly page = viewChild.required(PageComponent);

  private readonly reported = reportedSale();
  private readonly time = firstVisit(this.pages);
  private readonly quote = signal<QuoteRow | undefined>(undefined);
  /** The document for which the policy waits: "address proof". Undefined when no answer came about that. */
  private readonly lacks = signal<string | undefined>('');
  private look?: Subscription;
  /** Why the last look has told nothing, until its answer comes after all. */
  protected readonly untold = signal<readonly string[]>([]);
  /** Whether the look-up has ended once, with or without an answer. */
  private readonly isLookedUp = signal(false);
  private readonly answeredAgain = signal<Date | undefined>(undefined);
  /** The back end does not know all yet. */
  protected readonly isOwing = signal(false);
  protected readonly busy = signal('');

  /** Some products come from the consent screen with the status that elsewhere follows a payment. */
  private readonly status = computed(() => {
    const { status } = this.reported;
    return status && status === this.record().product.consent.offlineStatus ? 'afterotp' : status;
  });
  private readonly ownId = computed(() => this.record().product.quoteId(this.record().value()));
  private readonly quoteId = computed(() => this.reported.quoteId || this.ownId());
  /** Banks may lead back to another browser tab, which doesn't know the sale, or knows another one. */
  private readonly isElsewhere = computed(() => this.quoteId() !== this.ownId());
  /** After a link from the list, the record only tells to whom that went. */
  private readonly isFromList = computed(() => this.status() === 'sendLinkFromSearchScreen');
  private readonly agent = computed(() => agentIn(this.record().product, this.record().value()));
  /** Who asks about the quote. A customer has no key: the summary has left the agent's. */
  private readonly asker = computed(() => {
    const seesOwnOnly = this.seller.isCustomer() || !!this.seller.visitor();
    if (seesOwnOnly && this.isElsewhere()) return undefined; // the address may name anybody's quote
    const asker = this.agent()?.agentId ? this.agent() : this.pages.getPageModel('userLoginAuth');
    return asker && { ...asker, apikey: asker.apikey ?? asker.apiKey };
  });
  private readonly canAsk = computed(() => !!this.asker()?.agentId && !!this.quoteId());
  private readonly canOpen = computed(() => {
    const { consent } = this.settings();
    if (!this.quoteId()) return false;
    // People without a sign-in may have typed somebody else's number into the address.
    if (this.isElsewhere()) return !this.seller.visitor();
    // After a link to a price, there is no address yet.
    const needsAddress = consent && isKept(this.reported) && !this.isFromList();
    return !needsAddress || !!consent.address(this.record().value());
  });
  protected readonly ending = computed(() => {
    const status = this.status();
    if (!isOwnEnd(status) && !this.canAsk()) return unasked(this.canOpen());
    if (isAboutPayment(status) && this.canAsk() && !this.isLookedUp()) return undefined;
    const record = this.record().value();
    const covered = () =>
      (!this.isElsewhere() && this.settings().covered(record)) || this.quoteId();
    const answeredAgain = this.answeredAgain();
    return endingOf(status, this.quote(), covered, {
      isPaid: isAboutPayment(status) && !this.isElsewhere() && isPaid(record),
      answeredAgain: answeredAgain && format(answeredAgain, 'HH:mm'),
      lacks: this.lacks(),
      missing: this.sent()?.missing,
      policiesElsewhere: this.settings().policiesElsewhere,
      startDate: this.isElsewhere() ? '' : this.startToTell(record),
      hasAgreed: !this.isElsewhere() && (hasAgreed(record) || record.offlineConsent === 'Yes'),
    });
  });

  /** Nobody tells here when a policy that is kept elsewhere is ready: its day counts also once it has come. */
  private startToTell(record: R): string {
    const { policiesElsewhere, startDate } = this.settings();
    const date = dayIn(startDate?.(record));
    const isTold = policiesElsewhere ? isDate(date) : toDate(date) > new Date();
    return isTold ? date : '';
  }

  /** An offline payment may be less than the premium. */
  private readonly sent = computed(() => {
    this.quote(); // the store is no signal
    const isOffline = ['offlinepayment', 'quotefinalize'].includes(this.status() ?? '');
    return isOffline ? this.sentPayments.of(this.quoteId()) : undefined;
  });
  protected readonly amount = computed(() => {
    const { amount } = this.ending() ?? {};
    const record = this.record();
    const { isPart, missing = 0 } = this.sent() ?? {};
    const isWhole = amount === 'Paid' && isPart;
    const ownPremium = this.isElsewhere() ? 0 : record.premium() - (isWhole ? 0 : missing);
    const premium = Number(this.reported.premium) || ownPremium;
    return (
      !!amount &&
      premium > 0 && {
        label: amount === 'Price' ? (this.sent()?.payment ?? amount) : amount,
        sum: rupees(premium),
        year: this.isElsewhere() ? '' : yearInWords(record.product, record.value()),
      }
    );
  });
  protected readonly facts = computed(() => {
    const { product, value } = this.record();
    const customer = product.customer(this.isElsewhere() ? product.newRecord() : value());
    const { email, mobile } = customer;
    const { status, transactionNo } = this.reported;
    const facts: Fact[] = [
      ['Policy', this.quote()?.policyCode ?? ''],
      ['Quote', this.quoteId()],
      ['Transaction', transactionNo ?? ''],
      ['Payment page', isOwnEnd(status) ? '' : (status ?? '')],
      this.timeOfPayment(),
      ['Customer', this.seller.isCustomer() ? '' : fullNameOf(customer)],
      ['E-mail', maskEmail(email)],
      ['Mobile', this.settings().hidesMobile ? '' : maskTail(mobile)],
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
      check: this.canAsk() && {
        label: 'Check again',
        act: () => this.checkAgain(),
      },
      document: { label: `Add the ${this.lacks()}`, act: () => this.navigateToSummary() },
      proposal: this.canOpen() && {
        label: 'Back to the proposal',
        act: () => this.navigateToSummary(),
      },
      payAgain: this.canOpen() && {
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
      this.pages.getPageModel('ExternalReturnUrl'),
      this.quoteId(),
      this.agent()?.agentId,
    );
    const back: Action | false = !!caller && {
      label: `Back to ${new URL(caller).host}`,
      act: () => this.returnToBack(caller),
    };
    const next = this.ending()?.next.map((step) => possible[step]) ?? [];
    return [...next, back].filter((action) => !!action);
  });

  ngOnInit(): void {
    const { consent } = this.settings();
    if (isKept(this.reported)) this.pages.setPageModel('thankyouModel', this.reported);
    this.pages.setPageModel('status', this.reported.status);
    if (consent) this.noteWhatIsDue(consent);
    if (isReportedPaid(this.reported.status)) this.sentPayments.noteOnline(this.quoteId());
    void this.settle();
    this.getQuoteDetails();
  }

  private checkAgain(): void {
    this.page().returnToTitle(); // which then tells the answer
    this.getQuoteDetails();
  }

  /** Asks the back end how far the quote has come. */
  private getQuoteDetails(): void {
    if (!this.canAsk()) return;
    const quoteId = this.quoteId();
    const isAwaited = isAboutPayment(this.status());
    const isAgain = this.isLookedUp();
    this.messages.clear();
    this.untold.set([]);
    if (isAwaited) this.busy.set('Checking the payment');
    const { backEnd, campaignCode } = this.settings();
    this.look?.unsubscribe(); // a late failure would stand beside the newer answer
    this.look = findQuote(backEnd, { authenticationData: this.asker(), campaignCode, quoteId })
      .pipe(
        brieflyAtFirst(MOST),
        switchMap((found) =>
          this.lackedBy(found.ok ? found.value : undefined).pipe(
            map((lacks) => ({ found, lacks })),
          ),
        ),
        takeUntilDestroyed(this.screen),
      )
      .subscribe(({ found, lacks }) => {
        this.busy.set('');
        this.untold.set(found.ok || !isAwaited ? [] : found.messages);
        if (found.ok) {
          if (isAgain) this.answeredAgain.set(new Date());
          if (found.value?.isPaymentDone === 'No') this.sentPayments.noteUnpaid(quoteId);
          this.quote.set(found.value);
          this.lacks.set(lacks);
          this.notePayment();
        }
        this.isLookedUp.set(true);
        void this.settle();
      });
  }

  private lackedBy(quote: QuoteRow | undefined): Observable<string | undefined> {
    const { backEnd, documents } = this.settings();
    const isWaiting = quote?.isPaymentDone === 'Yes' && !quote.issued && !this.isElsewhere();
    if (!documents?.lacks || !isWaiting) return of('');
    return backEnd.getDocumentDetails(quote.quoteId).pipe(
      brieflyAtFirst(),
      map((outcome) => {
        if (!outcome.ok) return undefined;
        const onFile = outcome.value
          .map(({ fileType }) => fileType)
          .filter((type) => !this.proofs.isOfFormer(quote.quoteId, type));
        return documents.lacks!(this.record().value(), onFile);
      }),
    );
  }

  /** Else the sale would be offered to whoever comes next, to go on with it. */
  private notePayment(): void {
    if (this.quote()?.isPaymentDone !== 'Yes' || this.isElsewhere()) return;
    this.record().change((copy) => void (copy.isPaymentDone = 'Yes'));
    this.record().save();
  }

  private noteWhatIsDue(consent: ConsentSettings<R>): void {
    const record = this.record().value();
    const agreed = !!consent.address(record) && takeAgreement(this.pages, this.ownId());
    const due = dutiesOf(consent, this.reported.status, agreed, record.documentUpload);
    const requests: OwedRequest[] = due.uploads.map((upload) => this.declarations(upload));
    if (due.proposal) {
      requests.push({ proposal: this.proposal(consent) });
      const paysOffline = this.reported.status === 'offlinepayment' && consent.offlinepayment;
      if (consent.approved)
        requests.push(this.declarations({ ...consent.approved, ...paysOffline }));
    }
    this.owed.note(this.record(), ...requests);
  }

  private proposal(consent: ConsentSettings<R>): GProposal {
    return {
      ...proposalRequest(this.record()),
      ...HAND_IN,
      ...consent.proposal(this.record().value()),
    };
  }

  private declarations(upload: Declarations): OwedRequest {
    return {
      upload: {
        hasUploadFile: false,
        isDigitalUpload: true,
        declarations: 'Yes',
        quoteId: this.ownId(),
        ...upload,
      },
    };
  }

  /** Goes on when the screen closes. */
  private async settle(): Promise<void> {
    const isDue = this.status() === 'offlinepayment' || this.quote()?.isPaymentDone === 'Yes';
    const isLeft = await this.owed.settle(this.record(), this.settings().backEnd, {
      isPaid: isDue && !this.isElsewhere(),
    });
    if (this.screen.destroyed) return;
    this.isOwing.set(isLeft);
    this.messages.show(...this.owed.takeRefusals(this.record()));
  }

  protected settleAgain(): void {
    this.messages.clear();
    void this.settle();
  }

  /** Without a transaction, nobody knows when it was paid. Nor does whoever opens the receipt once more. */
  private timeOfPayment(): Fact {
    const isTold = !!this.reported.transactionNo && !this.isElsewhere();
    const time = isTold ? this.time : (this.answeredAgain() ?? this.time);
    return [isTold ? 'Time' : 'As of', format(time, 'dd/MM/yyyy, HH:mm')];
  }

  private downloadPolicyDoc(): void {
    const { policyCode = '', expiryDate = '' } = this.quote()!;
    this.messages.clear();
    this.busy.set('Getting the policy');
    this.policies
      .downloadPolicyDoc({ policyCode, expiryDate })
      .pipe(takeUntilDestroyed(this.screen))
      .subscribe((outcome) => {
        this.busy.set('');
        if (outcome.ok) void this.files.download(outcome.value, `${policyCode}.pdf`);
        else this.messages.show(...outcome.messages);
      });
  }

  private navigateToSummary(): void {
    const { product } = this.record();
    const id = product.plainLinks ? this.quoteId() : btoa(this.quoteId());
    const isLinked = this.isElsewhere() || this.isFromList();
    // By the end, the summary tells that the record here isn't the quote of the link, and then forgets it.
    if (!isLinked) forgetEnd(this.pages);
    const queryParams = { quoteid: isLinked ? id : null };
    void this.router.navigate([summaryOf(product)], { queryParams });
  }

  private returnToBack(address: string): void {
    location.assign(address);
  }
}

function reportedSale(): ThankYouModel {
  const { premium, status, transactionNo, quoteId } = inject(ActivatedRoute).snapshot
    .queryParams as ThankYouModel;
  return { premium, status, transactionNo, quoteId };
}
