import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  linkedSignal,
  OnInit,
  signal,
  viewChild,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Router, RouterLink } from '@angular/router';
import { maskTail } from '../fields/masks';
import { rupees } from '../fields/money';
import { PickComponent } from '../fields/pick.component';
import { HOW_TO_VERIFY, KYC_FAILED } from '../kyc/kyc-client';
import { KycService } from '../kyc/kyc.service';
import { FactsComponent } from '../look/facts.component';
import { MessageComponent } from '../look/message.component';
import { SectionComponent } from '../look/section.component';
import { PageComponent } from '../page/page.component';
import { QuoteBarComponent } from '../page/quote-bar.component';
import { isLocked } from '../quote/locked';
import { noteComplete } from '../record/complete-sale';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { ownAddress } from '../record/own-address';
import { ProofsService } from '../record/proofs.service';
import { Globals } from '../session/globals';
import { ModelDataService } from '../session/model-data.service';
import { PageModels } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { AnswersComponent } from './answers.component';
import { DeclarationsComponent } from './declarations.component';
import { DocumentsComponent } from './documents.component';
import { allRows, PROPOSAL_FORM } from './documents.rules';
import { takeAgreement } from './just-agreed';
import { welcome } from './linked-quote';
import { openWays } from './offline-ways';
import { OpeningService } from './opening.service';
import { OwedService } from './owed.service';
import { openPaymentGateway } from './payment-gateway';
import { SubmissionService } from './submission.service';
import { Change, SummarySection, SummarySettings } from './summary-settings';
import {
  hasAgreed,
  nextStep,
  NextStep,
  PaymentWay,
  SummaryRecord,
  waysToPay,
} from './summary.rules';

const ACTIONS: Readonly<Record<NextStep, string>> = {
  complete: 'Complete the details',
  hold: 'Continue',
  agree: 'Ask for consent',
  submit: 'Submit the proposal',
  pay: 'Pay now',
  link: 'Send the link',
  offlineLink: 'Send the link',
  offline: 'Pay offline',
  finish: 'Finish',
};

const WHEN_PAID: Partial<Record<NextStep, string>> = {
  agree: 'One thing is left: the consent',
  submit: 'The proposal is not accepted yet',
  finish: 'Nothing is missing',
};

const LEFT_TO_SELLER = 'Your agent has to complete this proposal. Open the link again after that';

/** The last look at a proposal, and its way to the payment: one step at a time. */
@Component({
  selector: 'ui-summary',
  providers: [OpeningService],
  imports: [
    AnswersComponent,
    DeclarationsComponent,
    DocumentsComponent,
    FactsComponent,
    MatButton,
    MessageComponent,
    NgTemplateOutlet,
    PageComponent,
    PickComponent,
    QuoteBarComponent,
    RouterLink,
    SectionComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './summary.component.html',
})
export class SummaryComponent<R extends SummaryRecord, Q> implements OnInit {
  readonly record = input.required<OpenRecord<R>>();
  readonly settings = input.required<SummarySettings<R, Q>>();

  protected readonly opening = inject<OpeningService<R, Q>>(OpeningService);
  private readonly submission = inject(SubmissionService);
  private readonly proofs = inject(ProofsService);
  private readonly owed = inject(OwedService);
  private readonly kyc = inject(KycService);
  private readonly pages = inject(ModelDataService);
  private readonly messages = inject(MessageService);
  private readonly globals = inject(Globals);
  private readonly seller = inject(SellerService);
  private readonly router = inject(Router);
  private readonly screen = inject(DestroyRef);
  private readonly declarations = viewChild(DeclarationsComponent);

  protected readonly isCustomer = this.seller.isCustomer();
  protected readonly notes = [this.takeNote<string>('message'), this.zoneNote()].filter(
    (note) => !!note,
  );
  protected readonly canTryAgain = computed(
    () => this.opening.canRetry() || this.isOwing() || (this.isUnsaved() && !this.record().busy()),
  );
  /** The record was changed, and is still to be saved. */
  protected readonly isUnsaved = signal(false);
  /** The back end does not know all yet. */
  protected readonly isOwing = signal(false);
  private readonly wayBefore = this.takeNote<PaymentWay>('paymentWay') ?? 'online';
  /** Whoever has agreed to pay offline comes back for that. */
  protected readonly way = linkedSignal<boolean, PaymentWay>({
    source: () => !!this.opening.offlineWays() && this.record().value().offlineConsent === 'Yes',
    computation: (paysOffline, before) =>
      paysOffline ? 'offline' : (before?.value ?? this.wayBefore),
  });
  protected readonly quoteId = computed(() => this.record().product.quoteId(this.record().value()));
  /** Besides the usual */
  protected readonly declared = computed(
    () => this.settings().declarations?.(this.record().value()) ?? [],
  );
  private readonly tickedBefore = this.takeNote<PageModels['ticked']>('ticked');
  protected readonly ticks = linkedSignal<readonly boolean[]>(() => {
    if (this.opening.isDeclared()) return [true, true, ...this.declared().map(() => true)];
    return this.tickedBefore?.quoteId === this.quoteId() ? this.tickedBefore.ticks : [];
  });
  /** Without what isn't known yet. */
  protected readonly sections = computed(() =>
    this.settings()
      .sections(this.record().value())
      .map((section) => ({ ...section, facts: section.facts.filter(([, text]) => text) }))
      .filter(({ facts, answers }) => facts.length || answers),
  );
  protected readonly unfinished = computed(() => this.settings().unfinished(this.record().value()));
  protected readonly hasAgreed = computed(() => hasAgreed(this.record().value()));
  protected readonly isPaid = computed(() => this.record().value().isPaymentDone === 'Yes');
  /** A customer may have agreed to pay at the bank. */
  protected readonly paysHere = computed(
    () => !this.isPaid() && (!this.isCustomer || this.record().value().offline !== 'Yes'),
  );
  /** The store is no signal: look again whenever the sale was brought up to date. */
  private readonly isAccepted = computed(() => {
    this.opening.ready();
    return this.proofs.isAccepted(this.quoteId());
  });
  protected readonly hold = computed(() =>
    this.unfinished()
      ? undefined
      : this.settings().hold?.(this.record().value(), this.typesOnFile()),
  );
  private readonly wayOut = computed(() => {
    const change = this.hold()?.change;
    return change && this.mayOpen(change.screen) ? change : undefined;
  });
  /** What holds it can be changed, but not by this customer. */
  private readonly isWithSeller = computed(() => !!this.hold()?.change && !this.wayOut());
  /** So can what is missing be entered. */
  protected readonly isLeftToSeller = computed(
    () => !!this.unfinished() && !this.mayOpen(this.unfinished()),
  );
  protected readonly step = computed(() =>
    nextStep(
      {
        isComplete: !this.unfinished(),
        isHeld: !!this.hold(),
        paysHere: this.paysHere(),
        hasAgreed: this.hasAgreed(),
        mayPayOffline: this.record().isBankUser() || this.record().value().offlineConsent === 'Yes',
        isAccepted: this.isAccepted(),
        isOutdated: this.opening.isOutdated(),
        isOnPaper: this.record().value().submitproposaltoOperations === 'Yes',
      },
      this.way(),
    ),
  );
  private readonly typesOnFile = computed(() =>
    this.opening.documents().map(({ fileType }) => fileType),
  );
  /** A signed form is for customers who can't get a code; whoever has the link can. */
  protected readonly documentRows = computed(() => {
    const onFile = this.typesOnFile();
    const rows = (this.settings().documents?.rows(this.record().value(), onFile) ?? []).filter(
      ({ fileType }) => !this.isCustomer || fileType !== PROPOSAL_FORM,
    );
    return allRows(rows, onFile);
  });
  /** Without it there is no policy. */
  protected readonly lacks = computed(
    () => this.settings().documents?.lacks?.(this.record().value(), this.typesOnFile()) ?? '',
  );
  /** It is paid, but a document is missing: that comes first then. */
  protected readonly isWaiting = computed(() => this.isPaid() && !!this.lacks());
  /** What a paid proposal still waits for. */
  protected readonly missing = computed(() =>
    this.step() === 'finish' ? this.missingDocument(true) : '',
  );
  protected readonly note = computed(() => {
    if (this.step() === 'hold') return 'On hold';
    if (this.step() === 'offline' && this.isAccepted() === false) return WHEN_PAID.submit!;
    if (this.paysHere())
      return this.step() === 'pay' && this.lacks() ? `Still missing: ${this.lacks()}` : '';
    if (this.missing()) return this.missing();
    if (this.isPaid()) return WHEN_PAID[this.step()]!;
    return this.record().isBankUser() ? 'You pay at the bank' : 'Your agent takes the payment';
  });
  protected readonly ways = computed(() => {
    const record = this.record().value();
    const offline = this.opening.offlineWays();
    return waysToPay(record, {
      isBankUser: this.record().isBankUser(),
      offline: offline && openWays(offline, this.opening.paymentModes()),
      asksByLink: this.settings().asksByLink(record),
    });
  });
  protected readonly title = computed(() => {
    if (this.opening.waiting()) return 'Your proposal';
    if (!this.opening.shown()) return "This proposal can't be shown";
    if (this.unfinished()) return 'Some details are missing';
    if (this.isPaid()) return 'The premium is paid';
    if (this.isWithSeller()) return 'Your proposal';
    return this.paysHere() ? 'Check and pay' : 'Check and agree';
  });
  protected readonly lead = computed(() => {
    if (!this.opening.shown()) return '';
    if (this.isLeftToSeller()) return LEFT_TO_SELLER;
    return !this.isCustomer || this.isPaid() || this.hasAgreed() || this.isWithSeller()
      ? `Quote ${this.quoteId()}`
      : welcome(this.record().product, this.unfinished(), !!this.seller.visitor());
  });
  protected readonly needsKyc = computed(
    () => !this.isPaid() && this.record().value().eKYCVerified === 'No',
  );
  protected readonly howToVerify = HOW_TO_VERIFY;
  /** The KYC register has just said so, and no more. */
  protected readonly isUnknown = computed(
    () => this.notes.includes(KYC_FAILED) && this.needsKyc() && !this.unfinished(),
  );
  protected readonly needsDeclarations = computed(() => {
    const record = this.record().value();
    return (
      !hasAgreed(record) && !this.settings().declaredStatuses.includes(record.quoteStatus ?? '')
    );
  });
  /** Also for whoever was about to pay while somebody else has changed the proposal. */
  protected readonly newPrice = computed(() => {
    const agreedPrice = this.opening.agreedPrice();
    if (!agreedPrice || this.isPaid()) return '';
    const who = this.isCustomer
      ? 'You'
      : this.record().product.customer(this.record().value()).firstName;
    const prices = `${who} agreed to ${rupees(agreedPrice)}. The price is now ${rupees(this.record().premium())}`;
    return `${prices}, so the consent is needed again`;
  });
  /** How the customer has agreed. */
  protected readonly agreement = computed(() => {
    const record = this.record().value();
    if (!record.otpVerified) return hasAgreed(record) ? 'The proposal form is signed' : '';
    const { firstName, mobile } = this.record().product.customer(record);
    const who = this.isCustomer ? 'You' : firstName;
    return `${who} agreed with a code sent to ${maskTail(mobile)}`;
  });
  protected readonly action = computed(() => {
    const step = this.step();
    if (step === 'hold') return this.wayOut()?.label ?? ACTIONS.hold;
    return step === 'agree' && this.isCustomer ? 'Agree by code' : ACTIONS[step];
  });
  protected readonly isStuck = computed(
    () => !!this.missing() || (this.step() === 'hold' && !this.wayOut()),
  );

  constructor() {
    effect(() => {
      if (this.opening.shown() && !this.unfinished()) noteComplete(this.pages, this.quoteId());
    });
  }

  ngOnInit(): void {
    if (!this.opening.open(this.record(), this.settings())) return;
    if (this.pages.getPageModel('isChanged')) return this.saveChange();
    const hasJustAgreed = takeAgreement(this.pages, this.quoteId());
    const isDue = hasJustAgreed && this.settings().submitsAfterConsent(this.record().value());
    if (isDue && !this.settings().hold && this.opening.isAsAgreed()) return this.submit();
    // What holds a proposal may be known only when all is up to date.
    this.opening.refresh(() => {
      if (isDue && this.hasAgreed() && !this.hold()) this.submit();
      else void this.settle();
    });
  }

  protected openKyc(): void {
    this.noteTicked();
    this.kyc.openJourney(this.record());
  }

  /** For whoever comes straight back. After a change the customer has to declare anew. */
  private noteTicked(): void {
    this.pages.setPageModel('ticked', { quoteId: this.quoteId(), ticks: this.ticks() });
  }

  protected changesIn({ also = [], screen }: SummarySection): readonly Change[] {
    if (this.unfinished() || this.isPaid() || this.isWithSeller()) return [];
    // With a link out, the family stays as it is.
    const changes = [...(isLocked(this.record()) ? [] : also), { label: 'Change', screen }];
    return changes.filter((change) => this.mayOpen(change.screen));
  }

  protected goOn(): void {
    if (this.record().busy()) return;
    this.messages.clear();
    const steps: Record<NextStep, () => void> = {
      complete: () => this.openScreen(this.unfinished()),
      hold: () => this.openScreen(this.wayOut()!.screen),
      agree: () => this.openPayment(),
      submit: () => this.submit(),
      pay: () => this.pay(),
      link: () => this.sendToCustomer('sendLink'),
      offlineLink: () => this.sendToCustomer('getconsent'),
      offline: () => this.offlineclicked(),
      finish: () => this.finish(),
    };
    steps[this.step()]();
  }

  private openPayment(): void {
    const declarations = this.declarations();
    if (this.needsDeclarations() && !declarations?.isComplete()) return declarations?.ask();
    this.pages.setPageModel('paymentWay', this.wayAfterConsent());
    this.sendToOtp(false);
  }

  /** Nobody is asked by link for what they have just agreed to. */
  private wayAfterConsent(): PaymentWay {
    if (this.way() !== 'offlineLink') return this.way();
    return this.ways().some(({ value }) => value === 'offline') ? 'offline' : 'online';
  }

  /** With "No" for the declarations, a bank's customer goes on from the consent to the payment there. */
  private sendToOtp(paysOffline: boolean): void {
    const record = this.record();
    record.change((copy) => {
      copy.declarations = paysOffline ? 'No' : 'Yes';
    });
    record.save();
    this.noteTicked();
    this.pages.setPageModel('ruvivoofflineClicked', paysOffline);
    const productName = record.product.consent.key;
    void this.router.navigate(['/otp'], { queryParams: { productName } });
  }

  private submit(how: 'submitSummaryDetails' | 'sendProposalForm' = 'submitSummaryDetails'): void {
    this.record().take({
      waiting: 'Submitting the proposal',
      send: () => this.submission[how](this.record(), this.settings()),
      next: () => this.refresh(),
      refused: () => this.refresh(),
    });
  }

  /** A signed form stands in for the code, and the proposal goes out with it. */
  protected noteDocument(fileType: string): void {
    const isSigned = fileType === PROPOSAL_FORM && !this.record().value().otpVerified;
    if (isSigned && !this.hold()) this.submit('sendProposalForm');
    else this.refresh();
  }

  protected tryAgain(): void {
    this.messages.clear();
    if (this.isUnsaved()) this.saveChange();
    else this.refresh();
  }

  /** The saved quote is shown here, so the change has to be in it first. */
  private saveChange(): void {
    const screen = this.unfinished();
    if (screen && !this.isLeftToSeller()) {
      this.opening.shown.set(false);
      this.opening.waiting.set('One moment');
      return this.openScreen(screen);
    }
    this.isUnsaved.set(true);
    this.record().take({
      waiting: 'Saving the change',
      send: (record) => this.settings().save(record),
      accept: (record, saved) => void Object.assign(record, saved),
      next: () => {
        this.pages.removeModel('isChanged');
        this.isUnsaved.set(false);
        this.refresh();
      },
    });
  }

  /** After a change. A paid proposal that lacks nothing any more is done. */
  private refresh(): void {
    this.opening.refresh(() => {
      void this.settle();
      if (this.isPaid() && this.step() === 'finish' && !this.missing()) this.finish();
    });
  }

  /** Sends what has not arrived yet. It goes on when the screen closes. */
  private async settle(): Promise<void> {
    const { messages, isLeft } = await this.owed.settle(
      this.record(),
      this.settings().backEnd,
      this.isPaid(),
    );
    if (this.screen.destroyed) return;
    this.isOwing.set(isLeft);
    this.messages.show(...messages);
  }

  private pay(): void {
    this.owed.forgetPayment(this.record());
    const { busy, premium, product } = this.record();
    busy.set('Opening the payment page');
    const gateway = this.globals[this.settings().gateway ?? 'DUZ_PG_PATH'];
    openPaymentGateway(`${gateway}/paymentgateway`, {
      quoteId: this.quoteId(),
      premium: String(premium()),
      returnUrl: ownAddress(product.paymentReturn ?? `${product.root}/thank-you`),
    });
  }

  private offlineclicked(): void {
    const { value, isBankUser, product } = this.record();
    if (value().offlineConsent !== 'Yes') {
      const missing = this.missingDocument(isBankUser());
      if (missing) return this.messages.show(missing);
      if (isBankUser() && !hasAgreed(value())) return this.sendToOtp(true);
    }
    this.openScreen(product.offlineScreen!);
  }

  private sendToCustomer(link: 'sendLink' | 'getconsent'): void {
    this.record().take({
      waiting: 'Sending the link',
      prepare: () => [this.missingDocument(true)].filter((missing) => missing),
      send: () => this.submission[link](this.record(), this.settings()),
      accept: (record) => {
        record.sendLinkToCustomer = 'Yes';
        this.owed.forgetPayment(this.record());
      },
      next: () =>
        link === 'sendLink'
          ? this.thankYou('sendLinktoCustomer')
          : this.thankYou('preofflinepayment', this.quoteId()),
    });
  }

  private finish(): void {
    void this.router.navigateByUrl(
      this.isPaid() ? this.thankYou('quotefinalize') : this.thankYou('afterotp', this.quoteId()),
    );
  }

  private thankYou(status: string, quoteId?: string): string {
    const query = new URLSearchParams({ status, ...(quoteId && { quoteId }) });
    return `${this.record().product.root}/thank-you?${query}`;
  }

  private mayOpen(screen: string): boolean {
    return this.seller.mayOpen(`${this.record().product.root}/${screen}`);
  }

  private openScreen(screen: string): void {
    void this.router.navigateByUrl(`${this.record().product.root}/${screen}`);
  }

  /** `agrees`: the customer has agreed to the proposal, or is asked to next. */
  private missingDocument(agrees: boolean): string {
    const { documents } = this.settings();
    return documents?.missing(this.record().value(), this.typesOnFile(), agrees) ?? '';
  }

  private zoneNote(): string {
    if (!this.takeNote('iszoneChanged')) return '';
    this.pages.removeModel('priceBefore'); // this note says it better
    return 'The KYC check found another state, so the price has changed';
  }

  /** What another screen has left for this one is shown once. */
  private takeNote<T>(key: string): T | undefined {
    const note = this.pages.getPageModel<T>(key);
    this.pages.removeModel(key);
    return note;
  }
}
