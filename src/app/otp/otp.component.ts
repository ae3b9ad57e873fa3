import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  linkedSignal,
  OnInit,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { ActivatedRoute, Router } from '@angular/router';
import { firstValueFrom, map, Observable, of, switchMap, tap } from 'rxjs';
import { CONSENT } from '../../environments/insurer/declarations';
import {
  acceptedOutcome,
  isUnclearOutcome,
  Outcome,
  unreadableReplyOutcome,
} from '../common/backend/outcome';
import { CodeBoxesComponent, isCompleteCode } from '../common/fields/code-boxes.component';
import { maskNumber } from '../common/fields/masks';
import { formatRupees } from '../common/fields/money';
import { runAfterBusyOverlay } from '../common/look/after-busy';
import { Fact, FactsComponent } from '../common/look/facts.component';
import { SectionComponent } from '../common/look/section.component';
import { ProposalCheck } from '../common/navigation/proposal-check';
import { PageComponent } from '../common/page/page.component';
import { QuoteBarComponent } from '../common/page/quote-bar.component';
import { getFullName } from '../common/product/describe';
import { Product } from '../common/product/product';
import { getSummaryAddress } from '../common/product/screen-addresses';
import { CurrentSale } from '../common/record/current-sale';
import { MessageService } from '../common/record/message.service';
import { wasPageJustReloaded } from '../common/record/reloaded';
import { ProofsService } from '../common/saved-quote/proofs.service';
import { ModelDataService } from '../common/session/model-data.service';
import { Proof, Section } from '../common/session/page-models';
import { SellerService } from '../common/session/seller.service';
import { AnswersComponent } from '../common/summary/answers.component';
import {
  getChosenPaymentChannel,
  isConsentToOfflinePayment,
  PaymentChannel,
} from '../common/summary/summary.rules';
import * as PRODUCTS from '../products';
import {
  ConsentRecord,
  createConsentCodeCheckRequest,
  createConsentCodeRequest,
  findAddressAfterConsent,
} from './consent.rules';
import { OtpService } from './otp.service';

const NEW_CODE_DELAY_MS = 31_000;
const PROPOSAL_CHANGED_TEXT = 'The proposal has changed. Check it again, then continue';
const CODE_PAGE_CLOSED_TEXT =
  'The page with the code was closed. Check the proposal again, then continue';

/** The consent page, where the customer agrees to a proposal with a code that is sent to their phone. */
@Component({
  selector: 'app-otp',
  imports: [
    AnswersComponent,
    CodeBoxesComponent,
    FactsComponent,
    MatButton,
    PageComponent,
    QuoteBarComponent,
    SectionComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './otp.component.html',
})
export default class OtpComponent implements OnInit {
  private readonly otpService = inject(OtpService);
  private readonly pageModels = inject(ModelDataService);
  private readonly messageService = inject(MessageService);
  private readonly proofsService = inject(ProofsService);
  private readonly proposalCheck = inject(ProposalCheck);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);
  private readonly codeBoxes = viewChild(CodeBoxesComponent);

  private readonly sellerService = inject(SellerService);
  protected readonly isCustomer = this.sellerService.isCustomer();
  protected readonly consentTexts = CONSENT;
  protected readonly proposal = readStoredProposal();

  protected readonly enteredCode = signal('');
  protected readonly isCodeIncomplete = signal(false);
  /** Why the code was refused. Cleared when the user types another code. */
  protected readonly codeRefusalText = linkedSignal({
    source: this.enteredCode,
    computation: () => '',
  });
  /** Whether the back end may have accepted a code although its reply was lost. */
  private isCodePerhapsAccepted = false;
  /** The time until the user can request another code, such as "30s". Empty until a code is sent. */
  protected readonly message = signal('');
  /** Whether the countdown has run out. Also true if no code could be sent. */
  protected readonly stopCountdown = signal(false);
  /**
   * Whether the request for a code has failed. False once the user types digits, because a code has then arrived
   * despite the error.
   */
  protected readonly hasCodeRequestFailed = computed(
    () => this.stopCountdown() && !this.message() && !this.enteredCode(),
  );
  private countdownTimer?: ReturnType<typeof setInterval>;

  constructor() {
    this.destroyRef.onDestroy(() => {
      clearInterval(this.countdownTimer);
      this.proposalCheck.checkProposalUnchanged = undefined;
    });
  }

  ngOnInit(): void {
    if (!this.proposal) return;
    if (wasPageJustReloaded(this.router)) this.returnToSummary(this.proposal);
    else this.requestCode();
  }

  /** Opens the summary after a reload, because this page can no longer check for changes by another user. */
  private returnToSummary({ currentSale, summaryUrl }: Proposal): void {
    currentSale.busyText.set('Getting the proposal');
    // The back end may have accepted the code just before the reload. If so, `agreedQuoteId` makes the summary submit
    // the proposal.
    this.pageModels.setPageModel('agreedQuoteId', currentSale.product.quoteId(currentSale.value()));
    void this.router
      .navigateByUrl(summaryUrl)
      .then(() => this.messageService.show(CODE_PAGE_CLOSED_TEXT));
  }

  protected requestNewCode(): void {
    this.messageService.clear();
    this.requestCode();
    this.codeBoxes()?.focusFirstBox();
  }

  protected submitCode(): void {
    const { currentSale } = this.proposal!;
    const { product } = currentSale;
    this.isCodeIncomplete.set(!isCompleteCode(this.enteredCode()));
    if (this.isCodeIncomplete()) return this.codeBoxes()!.focusFirstEmptyBox();
    this.codeRefusalText.set('');
    currentSale.sendRequest({
      busyText: 'Checking the code',
      confirm: () => this.confirmProposalUnchanged(),
      send: (consentRecord) =>
        this.checkCodeUnlessAlreadyAgreed(consentRecord).pipe(
          map((outcome) => this.moveRefusalToCodeBoxes(outcome)),
        ),
      applyReply: (consentRecord) => {
        const newProofs: Proof[] = ['code', 'declarations'];
        consentRecord.otpVerified = true;
        if (isConsentToOfflinePayment(product, consentRecord, this.getPaymentChannel())) {
          consentRecord.offlineConsent = 'Yes';
          newProofs.push('link');
        }
        this.proofsService.storeConsentProofs(product.quoteId(consentRecord), ...newProofs);
      },
      next: (consentRecord) => {
        this.pageModels.setPageModel('agreedQuoteId', product.quoteId(consentRecord));
        return findAddressAfterConsent(
          product,
          consentRecord,
          !!this.sellerService.getAuthData(),
          this.getPaymentChannel(),
        );
      },
      onRefusal: () => {
        if (this.codeRefusalText()) runAfterBusyOverlay(() => this.codeBoxes()?.focusFirstBox());
      },
    });
  }

  /**
   * Returns whether the proposal is still the one that the customer has seen. If another user has changed the proposal,
   * this opens the summary. If the check fails, this shows the error, and the customer can try again.
   */
  private async confirmProposalUnchanged(): Promise<boolean> {
    const { currentSale, summaryUrl } = this.proposal!;
    currentSale.busyText.set('Checking the code');
    const unchangedCheck =
      this.proposalCheck.checkProposalUnchanged?.() ?? of(acceptedOutcome(true));
    const outcome = await firstValueFrom(unchangedCheck).catch(() => unreadableReplyOutcome());
    currentSale.busyText.set('');
    if (!outcome.ok) this.messageService.show(...outcome.messages);
    else if (!outcome.value) {
      this.pageModels.setPageModel('summaryMessage', PROPOSAL_CHANGED_TEXT);
      void this.router.navigateByUrl(summaryUrl);
    }
    return outcome.ok && outcome.value;
  }

  /**
   * Checks the customer's code. If the last check got no reply, this first asks the back end whether the customer has
   * already agreed, because the back end accepts each code only once.
   */
  private checkCodeUnlessAlreadyAgreed(consentRecord: ConsentRecord): Observable<Outcome> {
    const { consent, customer, quoteId } = this.proposal!.currentSale.product;
    const canRequestConsentState =
      consent.requestFormat !== 'named' &&
      this.proofsService.hasNoOutdatedConsentCode(quoteId(consentRecord));
    if (!this.isCodePerhapsAccepted || !canRequestConsentState)
      return this.checkEnteredCode(consentRecord);
    const consentStateRequest = {
      mobileNo: customer(consentRecord).mobile,
      quoteId: quoteId(consentRecord),
    };
    return this.otpService.getConsentState(consentStateRequest, consent).pipe(
      switchMap((consentOutcome): Observable<Outcome> => {
        if (!consentOutcome.ok) return of(consentOutcome);
        return consentOutcome.value === 'verified'
          ? of(acceptedOutcome(undefined))
          : this.checkEnteredCode(consentRecord);
      }),
    );
  }

  private checkEnteredCode(consentRecord: ConsentRecord): Observable<Outcome> {
    const { product } = this.proposal!.currentSale;
    const body = createConsentCodeCheckRequest(
      product,
      consentRecord,
      this.getPaymentChannel(),
      this.enteredCode(),
    );
    return this.otpService
      .validateOTP(body, product.consent)
      .pipe(tap((outcome) => (this.isCodePerhapsAccepted = isUnclearOutcome(outcome))));
  }

  /**
   * Shows a refusal at the code boxes, and removes its messages from the outcome, so that the page doesn't repeat them.
   */
  private moveRefusalToCodeBoxes(outcome: Outcome): Outcome {
    if (outcome.ok || isUnclearOutcome(outcome)) return outcome;
    this.codeRefusalText.set(outcome.messages.join(', '));
    return { ...outcome, messages: [] };
  }

  private requestCode(): void {
    const { product, value } = this.proposal!.currentSale;
    clearInterval(this.countdownTimer);
    this.enteredCode.set('');
    this.isCodePerhapsAccepted = false;
    this.isCodeIncomplete.set(false);
    this.message.set('');
    this.stopCountdown.set(false);
    this.otpService
      .generateOTP(
        createConsentCodeRequest(product, value(), this.getPaymentChannel()),
        product.consent,
      )
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((outcome) => {
        if (outcome.ok) return this.startCountdown();
        this.stopCountdown.set(true);
        this.messageService.show(...outcome.messages);
      });
  }

  private startCountdown(): void {
    const future = Date.now() + NEW_CODE_DELAY_MS;
    this.message.set('30s');
    this.countdownTimer = setInterval(() => {
      const diff = Math.ceil((future - Date.now()) / 1000);
      if (diff > 0) return this.message.set(`${diff}s`);
      clearInterval(this.countdownTimer);
      this.stopCountdown.set(true);
    }, 1000);
  }

  /** Returns how the customer wants to pay, as chosen on the summary before this page opened. */
  private getPaymentChannel(): PaymentChannel | undefined {
    const { localState } = this.proposal!.currentSale;
    return getChosenPaymentChannel(localState, this.pageModels.getPageModel('paysAtBank'));
  }
}

interface Proposal {
  currentSale: CurrentSale<ConsentRecord>;
  /** The insurance, the proposer and the price. */
  facts: readonly Fact[];
  /** The sections of the summary, so that the customer can read the whole proposal here. */
  sections: readonly Section[];
  firstName: string;
  mobile: string;
  summaryUrl: string;
}

/** Returns the proposal in session storage. Undefined if there is none, or if the URL names an unknown product. */
function readStoredProposal(): Proposal | undefined {
  const { queryParamMap } = inject(ActivatedRoute).snapshot;
  const productKey = queryParamMap.get('productName');
  const products: readonly Product<ConsentRecord>[] = Object.values(PRODUCTS);
  const product = products.find(({ consent }) => consent.key === productKey);
  if (!product) return;
  const currentSale = new CurrentSale(product);
  if (!currentSale.wasRestoredFromStorage) return;

  const customer = product.customer(currentSale.value());
  const { firstName, mobile } = customer;
  const price = currentSale.premium();
  const payments = product.paymentsPerYear?.(currentSale.value()) ?? 1;
  const facts: Fact[] = [
    [
      'Insurance',
      [product.kind, product.coverText(currentSale.value())].filter(Boolean).join(': '),
    ],
    ['Proposer', getFullName(customer)],
    ['Price', price ? `${formatRupees(price)} (${product.termText(currentSale.value())})` : ''],
    ['Per year', payments > 1 ? formatRupees(price * payments) : ''],
  ];
  return {
    currentSale,
    facts: facts.filter(([, text]) => text.trim()),
    sections: currentSale.localState.sections ?? [],
    firstName: firstName || 'the customer',
    mobile: maskNumber(mobile),
    summaryUrl: getSummaryAddress(product),
  };
}
