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
import { accepted, isUnanswered, Outcome, unreadable } from '../common/backend/outcome';
import { CodeBoxesComponent, isWholeCode } from '../common/fields/code-boxes.component';
import { maskTail } from '../common/fields/masks';
import { rupees } from '../common/fields/money';
import { Fact, FactsComponent } from '../common/look/facts.component';
import { onceUncovered } from '../common/look/once-uncovered';
import { SectionComponent } from '../common/look/section.component';
import { PageComponent } from '../common/page/page.component';
import { QuoteBarComponent } from '../common/page/quote-bar.component';
import { fullNameOf } from '../common/record/describe';
import { MessageService } from '../common/record/message.service';
import { OpenRecord } from '../common/record/open-record';
import { summaryOf } from '../common/record/place';
import { Product } from '../common/record/product';
import { ProofsService } from '../common/record/proofs.service';
import { isReloaded } from '../common/record/reloaded';
import { StillShown } from '../common/record/still-shown';
import { ModelDataService } from '../common/session/model-data.service';
import { Proof, Section } from '../common/session/page-models';
import { SellerService } from '../common/session/seller.service';
import { AnswersComponent } from '../common/summary/answers.component';
import { agreesOffline, ChosenWay, chosenWay } from '../common/summary/summary.rules';
import * as PRODUCTS from '../products';
import { ConsentRecord, generateBody, nextScreen, validateBody } from './consent.rules';
import { OtpService } from './otp.service';

const UNTIL_NEXT_CODE = 31_000;
const CHANGED = 'The proposal has changed. Check it again, then continue';
const CLOSED = 'The page with the code was closed. Check the proposal again, then continue';

/** The customer agrees to a proposal, with a code that is sent to their phone. */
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
  private readonly otp = inject(OtpService);
  private readonly pages = inject(ModelDataService);
  private readonly messages = inject(MessageService);
  private readonly proofs = inject(ProofsService);
  private readonly stillShown = inject(StillShown);
  private readonly router = inject(Router);
  private readonly screen = inject(DestroyRef);
  private readonly boxes = viewChild(CodeBoxesComponent);

  private readonly seller = inject(SellerService);
  protected readonly isCustomer = this.seller.isCustomer();
  protected readonly words = CONSENT;
  protected readonly proposal = openProposal();

  protected readonly digits = signal('');
  protected readonly incomplete = signal(false);
  /** Why the code was refused, until another one is typed. */
  protected readonly refusal = linkedSignal({ source: this.digits, computation: () => '' });
  /** No answer came when the code was checked. */
  private isUnsure = false;
  /** "30s": the time until a new code can be asked for. Empty until one is sent. */
  protected readonly message = signal('');
  protected readonly stopCountdown = signal(false);
  /** Nor has one come all the same, as far as we see. */
  protected readonly isUnsent = computed(
    () => this.stopCountdown() && !this.message() && !this.digits(),
  );
  private ticker?: ReturnType<typeof setInterval>;

  constructor() {
    this.screen.onDestroy(() => {
      clearInterval(this.ticker);
      this.stillShown.ask = undefined;
    });
  }

  ngOnInit(): void {
    if (!this.proposal) return;
    if (isReloaded(this.router)) this.leadBack(this.proposal);
    else this.sendCode();
  }

  /** Somebody else may have changed the proposal, and only its summary can tell. */
  private leadBack({ record, summary }: Proposal): void {
    record.busy.set('Getting the proposal');
    // A code whose answer went to the old page may have been right: then the proposal has to go out.
    this.pages.setPageModel('sendProposalForm', record.product.quoteId(record.value()));
    void this.router.navigateByUrl(summary).then(() => this.messages.show(CLOSED));
  }

  protected sendAgain(): void {
    this.messages.clear();
    this.sendCode();
    this.boxes()?.focusFirst();
  }

  protected agree(): void {
    const { record } = this.proposal!;
    const { product } = record;
    this.incomplete.set(!isWholeCode(this.digits()));
    if (this.incomplete()) return this.boxes()!.focusMissing();
    this.refusal.set('');
    record.request({
      waiting: 'Checking the code',
      confirm: () => this.isStillShown(),
      send: (sent) => this.check(sent).pipe(map((outcome) => this.tellAtBoxes(outcome))),
      accept: (agreed) => {
        const proofs: Proof[] = ['code', 'declarations'];
        agreed.otpVerified = true;
        if (agreesOffline(product, agreed, this.chosenWay())) {
          agreed.offlineConsent = 'Yes';
          proofs.push('link');
        }
        this.proofs.take(product.quoteId(agreed), ...proofs);
      },
      next: (agreed) => {
        this.pages.setPageModel('sendProposalForm', product.quoteId(agreed));
        return nextScreen(product, agreed, !!this.seller.auth(), this.chosenWay());
      },
      refused: () => {
        if (this.refusal()) onceUncovered(() => this.boxes()?.focusFirst());
      },
    });
  }

  /**
   * Somebody else may have changed the proposal since: the code would count for what the customer hasn't seen. Without an
   * answer it isn't sent, and can be once more.
   */
  private async isStillShown(): Promise<boolean> {
    const { record, summary } = this.proposal!;
    record.busy.set('Checking the code');
    const ask = this.stillShown.ask?.() ?? of(accepted(true));
    const still = await firstValueFrom(ask).catch(() => unreadable());
    record.busy.set('');
    if (!still.ok) this.messages.show(...still.messages);
    else if (!still.value) {
      this.pages.setPageModel('message', CHANGED);
      void this.router.navigateByUrl(summary);
    }
    return still.ok && still.value;
  }

  /** After a lost answer, the code may have been right. It would be refused as a used one now. */
  private check(sent: ConsentRecord): Observable<Outcome> {
    const { consent, customer, quoteId } = this.proposal!.record.product;
    const isAskable = consent.request !== 'named' && this.proofs.isCodeCurrent(quoteId(sent));
    if (!this.isUnsure || !isAskable) return this.validate(sent);
    const asked = { mobileNo: customer(sent).mobile, quoteId: quoteId(sent) };
    return this.otp.consentState(asked, consent).pipe(
      switchMap((state): Observable<Outcome> => {
        if (!state.ok) return of(state);
        return state.value === 'verified' ? of(accepted(undefined)) : this.validate(sent);
      }),
    );
  }

  private validate(sent: ConsentRecord): Observable<Outcome> {
    const { product } = this.proposal!.record;
    const body = validateBody(product, sent, this.chosenWay(), this.digits());
    return this.otp
      .validateOTP(body, product.consent)
      .pipe(tap((outcome) => (this.isUnsure = isUnanswered(outcome))));
  }

  /** A refused code is told where another one is typed. */
  private tellAtBoxes(outcome: Outcome): Outcome {
    if (outcome.ok || isUnanswered(outcome)) return outcome;
    this.refusal.set(outcome.messages.join(', '));
    return { ...outcome, messages: [] };
  }

  private sendCode(): void {
    const { product, value } = this.proposal!.record;
    clearInterval(this.ticker);
    this.digits.set('');
    this.isUnsure = false;
    this.incomplete.set(false);
    this.message.set('');
    this.stopCountdown.set(false);
    this.otp
      .generateOTP(generateBody(product, value(), this.chosenWay()), product.consent)
      .pipe(takeUntilDestroyed(this.screen))
      .subscribe((outcome) => {
        if (outcome.ok) return this.startCountdown();
        this.stopCountdown.set(true);
        this.messages.show(...outcome.messages);
      });
  }

  private startCountdown(): void {
    const future = Date.now() + UNTIL_NEXT_CODE;
    this.message.set('30s');
    this.ticker = setInterval(() => {
      const diff = Math.ceil((future - Date.now()) / 1000);
      if (diff > 0) return this.message.set(`${diff}s`);
      clearInterval(this.ticker);
      this.stopCountdown.set(true);
    }, 1000);
  }

  /** The summary notes it at every hand-over. */
  private chosenWay(): ChosenWay | undefined {
    const { notes } = this.proposal!.record;
    return chosenWay(notes, this.pages.getPageModel('ruvivoofflineClicked'));
  }
}

interface Proposal {
  record: OpenRecord<ConsentRecord>;
  /** In short */
  facts: readonly Fact[];
  /** In full, as the summary tells it. */
  sections: readonly Section[];
  firstName: string;
  mobile: string;
  summary: string;
}

/** Nothing for an unknown product, or when no proposal is stored. */
function openProposal(): Proposal | undefined {
  const { queryParamMap } = inject(ActivatedRoute).snapshot;
  const key = queryParamMap.get('productName');
  const products: readonly Product<ConsentRecord>[] = Object.values(PRODUCTS);
  const product = products.find(({ consent }) => consent.key === key);
  if (!product) return;
  const record = new OpenRecord(product);
  if (!record.wasStored) return;

  const customer = product.customer(record.value());
  const { firstName, mobile } = customer;
  const price = record.premium();
  const payments = product.payments?.(record.value()) ?? 1;
  const facts: Fact[] = [
    ['Insurance', [product.kind, product.cover(record.value())].filter(Boolean).join(': ')],
    ['Proposer', fullNameOf(customer)],
    ['Price', price ? `${rupees(price)} (${product.term(record.value())})` : ''],
    ['Per year', payments > 1 ? rupees(price * payments) : ''],
  ];
  return {
    record,
    facts: facts.filter(([, text]) => text.trim()),
    sections: record.notes.sections ?? [],
    firstName: firstName || 'the customer',
    mobile: maskTail(mobile),
    summary: summaryOf(product),
  };
}
