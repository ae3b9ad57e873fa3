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
import { rupees } from '../../common/fields/money';
import { FactsComponent } from '../../common/look/facts.component';
import { MessageComponent } from '../../common/look/message.component';
import { SectionComponent } from '../../common/look/section.component';
import { PageComponent } from '../../common/page/page.component';
import { QuoteBarComponent } from '../../common/page/quote-bar.component';
import { absoluteUrl } from '../../common/product/absolute-url';
import { isPaid } from '../../common/product/paid';
import { summaryAddress } from '../../common/product/screen-addresses';
import { MessageService } from '../../common/record/message.service';
import { OpenRecord } from '../../common/record/open-record';
import { ProofsService } from '../../common/saved-quote/proofs.service';
import { Globals } from '../../common/session/globals';
import { ModelDataService } from '../../common/session/model-data.service';
import { AnswersComponent } from '../../common/summary/answers.component';
import { DeclarationsComponent } from '../../common/summary/declarations.component';
import { openPaymentGateway } from '../../common/summary/payment-gateway';
import { toShownProposal } from '../../common/summary/shown-proposal';
import { clearInvalidProofs, proofsIn } from '../../common/summary/summary.rules';
import { OlvaneModel } from '../olvane.model';
import { OLVANE } from '../olvane.product';
import { missingScreen, takePrice } from '../olvane.rules';
import { OlvaneService } from '../olvane.service';
import { resumeSuspendedQuote } from '../suspended-quotes';
import { sections } from './sections';

/** The last look, the consent and the payment. The payment gateway leads back here. */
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
    @if (!record.wasStored) {
      <ui-page
        title="This quote is not available here"
        intro="If you have just paid, check the bank account before you pay again."
        [product]="record.product.name"
      >
        <ui-facts [facts]="[['Quote', gatewayResult.quoteId ?? '']]" />
      </ui-page>
    } @else {
      @let proposal = record.value();
      <ui-page
        [title]="title()"
        [intro]="'Quote ' + proposal.quoteId"
        [record]="record"
        [back]="isPaid() ? '/' : ''"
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
              {{ maskTail(proposal.strMobileNo) }}
            </p>
            <p>Only the payment is left</p>
          </ui-message>
        }
        @if (hasNewPrice()) {
          <ui-message top kind="warn">
            The price has changed to {{ price() }}, so the student has to agree again
          </ui-message>
        }

        @for (section of sections(); track section.heading) {
          <ui-section [heading]="section.heading">
            @if (!isPaid() && !missingScreen) {
              <a
                matButton
                head
                [routerLink]="record.product.root + '/' + section.screen"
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

        @if (!proposal.otpVerified && !missingScreen) {
          <ui-section heading="Declarations">
            <ui-declarations [(ticks)]="ticks" [terms]="record.product.terms!" />
          </ui-section>
        }

        @if (isPaid()) {
          <a matButton="filled" routerLink="/">Start a new sale</a>
        } @else {
          <ui-quote-bar [action]="action()" [record]="record" (next)="continueSale()" />
        }
      </ui-page>
    }
  `,
})
export default class PolicySummaryComponent {
  private readonly olvane = inject(OlvaneService);
  private readonly pageModels = inject(ModelDataService);
  private readonly proofs = inject(ProofsService);
  private readonly messages = inject(MessageService);
  private readonly globals = inject(Globals);
  private readonly router = inject(Router);
  private readonly declarations = viewChild(DeclarationsComponent);

  /** What the payment gateway says. */
  protected readonly gatewayResult: ThankYouModel = inject(ActivatedRoute).snapshot.queryParams;
  protected readonly record = this.openGatewayRecord();
  /** Also by way of home, which leads back without what the gateway has said. */
  protected readonly isBackFromGateway =
    Object.keys(this.gatewayResult).length > 0 || !!this.record.notes.wasAtGateway;
  protected readonly missingScreen = missingScreen(this.record.value());
  protected readonly maskTail = maskNumber;
  protected readonly ticks = signal(this.storedTicks());
  /** The student has agreed to another one. */
  protected readonly hasNewPrice = signal(false);

  protected readonly isPaid = computed(() => isPaid(this.record.value()));
  protected readonly price = computed(() => rupees(this.record.premium()));
  protected readonly sections = computed(() => sections(this.record.value()));
  protected readonly title = computed(() => {
    if (this.isPaid()) return 'The premium has been paid';
    return this.missingScreen ? 'Some details are missing' : 'Check and pay';
  });
  protected readonly action = computed(() => {
    if (this.missingScreen) return 'Complete the details';
    return this.record.value().otpVerified ? 'Pay now' : 'Ask for consent';
  });

  constructor() {
    if (!this.record.wasStored) return;
    this.takePayment();
    if (this.isPaid() || this.missingScreen) return;
    this.record.note({ isComplete: true });
    this.sendProposal();
  }

  /** Home may have set the quote aside while the payment page was open. */
  private openGatewayRecord(): OpenRecord<OlvaneModel> {
    if (this.gatewayResult.quoteId)
      resumeSuspendedQuote(this.pageModels, this.gatewayResult.quoteId);
    return new OpenRecord(OLVANE);
  }

  /** For whoever comes straight back from the consent. After a change the student declares anew. */
  private storedTicks(): readonly boolean[] {
    const ticked = this.pageModels.getPageModel('ticked');
    this.pageModels.removeModel('ticked');
    return ticked?.quoteId === this.record.value().quoteId ? ticked.ticks : [];
  }

  private takePayment(): void {
    const { quoteId, status = '', transactionNo } = this.gatewayResult;
    const { notes, value } = this.record;
    // Not every gateway tells the quote. The way back may lead to the address of another one's payment.
    const isOurs = quoteId ? quoteId === value().quoteId : !!notes.wasAtGateway;
    const isDone = status.toLowerCase() === environment.olvane.paidStatus.toLowerCase();
    if (this.isPaid() || !isOurs || !isDone) return;
    this.record.change((copy) => {
      copy.isPaymentDone = 'Yes';
      copy.transactionNumber = transactionNo ?? '';
    });
    this.record.store();
    this.pageModels.setPageModel('thankyouModel', this.gatewayResult);
  }

  /**
   * At each opening, as the insurer may accept the proposal only when it comes after the consent. The
   * number stays: the student agrees to it, and pays for it.
   */
  private sendProposal(): void {
    this.record.reprice({
      waiting: 'Getting the price',
      send: (record) => this.olvane.getCalculatePreminumService(record, 'anything'),
      accept: (record, price) => {
        takePrice(record, { ...price, quoteId: record.quoteId });
        this.dropOutdatedProofs(record);
        this.record.note({ isUnsaved: false });
        if (record.otpVerified) this.record.note({ formers: undefined }); // the student has seen the names
      },
    });
  }

  /** A consent counts for what stood here when it was given. */
  private dropOutdatedProofs(record: OlvaneModel): void {
    const { otpVerified, quoteId } = record;
    const shown = toShownProposal(OLVANE, sections(record), record);
    clearInvalidProofs(
      record,
      this.proofs.checkProofs(quoteId, shown, proofsIn(record, otpVerified)),
    );
    if (otpVerified && !record.otpVerified) this.ticks.set([]);
    this.hasNewPrice.set((this.proofs.agreedProposal(quoteId) ?? shown).premium !== shown.premium);
  }

  protected continueSale(): void {
    if (this.record.busy()) return;
    this.messages.clear();
    if (this.missingScreen) void this.router.navigateByUrl(`${OLVANE.root}/${this.missingScreen}`);
    else if (this.record.value().otpVerified) this.pay();
    else this.askConsent();
  }

  private askConsent(): void {
    const declarations = this.declarations()!;
    if (!declarations.isComplete()) return declarations.showMissing();
    const { quoteId } = this.record.value();
    this.pageModels.setPageModel('ticked', { quoteId, ticks: this.ticks() });
    this.record.note({ sections: this.sections() });
    const productName = OLVANE.consent.key;
    void this.router.navigate(['/otp'], { queryParams: { productName } });
  }

  private pay(): void {
    this.record.busy.set('Opening the payment page');
    this.record.note({ wasAtGateway: true });
    const { quoteId, strEmail, strFirstName, strMobileNo } = this.record.value();
    openPaymentGateway(`${this.globals.DUZ_DV_PG_PATH}/paymentgateway`, {
      quoteId,
      premium: String(this.record.premium()),
      firstName: strFirstName,
      emailId: strEmail,
      mobileNumber: strMobileNo,
      returnUrl: absoluteUrl(summaryAddress(OLVANE)),
    });
  }
}
