import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  OnInit,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl, FormArray, FormControl, FormGroup, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { Router } from '@angular/router';
import { map, Observable, of, Subscription, switchMap } from 'rxjs';
import { assignTo } from '../assign-to';
import { isUnclear, Outcome } from '../backend/outcome';
import { PolicyServicesClient } from '../backend/policy-services-client';
import { allowLateReply } from '../backend/short-timeout';
import { ChoiceListComponent } from '../fields/choice-list.component';
import { formSignal } from '../fields/control-state';
import { DateComponent } from '../fields/date.component';
import { toDate } from '../fields/dates';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { dateValidator, validator } from '../fields/validators';
import { MessageComponent } from '../look/message.component';
import { SectionComponent } from '../look/section.component';
import { PageComponent } from '../page/page.component';
import { QuoteBarComponent } from '../page/quote-bar.component';
import { isPaid } from '../product/paid';
import { SaleEnd, thankYouScreen } from '../product/sale-end';
import { summaryAddress } from '../product/screen-addresses';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { Step } from '../record/step';
import { ModelDataService } from '../session/model-data.service';
import { SentPayment } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { DeclarationsComponent } from '../summary/declarations.component';
import {
  allowedPaymentTypes,
  PaymentType,
  PaymentTypeRules,
} from '../summary/offline-payment-rules';
import { SentPaymentsService } from '../summary/sent-payments.service';
import { toShownProposal } from '../summary/shown-proposal';
import { notReceivedText, sentPaymentInWords } from '../summary/summary-texts';
import { hasAgreed, MODES_UNKNOWN } from '../summary/summary.rules';
import { ChequeComponent, chequeForm } from './cheque.component';
import { OfflinePaymentService } from './offline-payment.service';
import { OfflineRecord, OfflineSettings } from './offline-settings';
import {
  allowedAmountsInWords,
  amountText,
  missingAmount,
  missingInWords,
  offeredOptions,
  OfflineOption,
  paymentInWords,
  withCurrentAmounts,
} from './offline.rules';
import { receiptForm, ReceiptForm, ReceiptsComponent } from './receipts.component';

const UNCERTAIN_PAYMENT =
  'We did not get a clear reply, so the premium may already have been paid. Check the proposal before you pay again';

/** On a phone the price bar leaves no room for a field this far up. */
const BOTTOM_MARGIN = 200;

/** Records a premium that is not paid online: first the way of paying, then what belongs to it. */
@Component({
  selector: 'ui-offline-payments',
  imports: [
    ChequeComponent,
    DateComponent,
    DeclarationsComponent,
    MatButton,
    MessageComponent,
    PageComponent,
    ChoiceListComponent,
    QuoteBarComponent,
    ReceiptsComponent,
    SectionComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ui-page
      [record]="record()"
      title="How will the premium be paid?"
      [intro]="'Quote ' + quoteId()"
      [busy]="modes() ? '' : 'Loading the payment methods'"
    >
      @if (!isPaid() && sentPayment(); as sent) {
        <ui-message top kind="warn">
          {{ sentPaymentInWords(sent) }}.
          {{ isPaymentClear() ? notReceivedText : 'Check the proposal before you pay again' }}
        </ui-message>
      }
      @if (isPaid()) {
        <ui-message kind="ok">The premium has been paid</ui-message>
      } @else if (isPaymentClear() && modes(); as outcome) {
        @if (!outcome.ok) {
          <ui-message kind="warn">
            <p>{{ modesUnknown }}</p>
            <button matButton type="button" (click)="loadModes()">Try again</button>
          </ui-message>
        }
        <ui-choice-list
          label="Payment method"
          [options]="options()"
          [control]="form.controls.way"
        />
        @switch (option()) {
          @case ('Receipt') {
            <ui-section
              heading="Receipts"
              [hint]="settings().maxReceipts === 1 ? 'Choose one' : 'Choose one or two'"
            >
              @if (settings().receiptDate; as need) {
                <ui-date
                  [label]="'Date on the receipt' + (need === 'optional' ? ' (optional)' : '')"
                  [max]="today"
                  [control]="form.controls.Receipt.controls.expiryDate"
                />
              }
              <ui-receipts
                [chosen]="form.controls.Receipt.controls.chosen"
                [office]="settings().offlinePaymentRules!"
                [premium]="record().premium()"
                [maxReceipts]="settings().maxReceipts"
                [noAmountMessage]="settings().noAmountMessage"
              />
            </ui-section>
          }
          @case ('Cheque') {
            <ui-section heading="Cheque">
              <ui-cheque
                [form]="form.controls.Cheque"
                [startDate]="startDate()"
                [banks]="banks()"
                [allowedAmounts]="allowedAmounts()"
              />
            </ui-section>
          }
          @case ('FundsTransfer') {
            <ui-section heading="Fund transfer">
              <ui-text label="Transfer reference" [control]="form.controls.FundsTransfer" />
            </ui-section>
          }
          @case ('ApprovedReference') {
            <ui-section heading="Approved payment">
              <ui-text label="Approval reference" [control]="form.controls.ApprovedReference" />
            </ui-section>
          }
        }
        @if (needsDeclarations()) {
          <ui-section heading="Declarations">
            <ui-declarations
              [terms]="record().termsAndOffers().terms!"
              [annexes]="record().product.annexes?.(record().value())"
              [ticks]="form.controls.declared.value"
              (ticksChange)="form.patchValue({ declared: $event, declaredOf: factsHash() })"
            />
          </ui-section>
        }
      }
      <ui-quote-bar
        [record]="record()"
        [action]="action()"
        [disabled]="!option() && !isBlocked()"
        [note]="note()"
        (next)="continueSale()"
      />
    </ui-page>
  `,
})
export class OfflinePaymentsComponent<R extends OfflineRecord> implements OnInit {
  readonly record = input.required<OpenRecord<R>>();
  readonly settings = input.required<OfflineSettings<R>>();

  private readonly policies = inject(PolicyServicesClient);
  private readonly payments = inject(OfflinePaymentService);
  private readonly sentPayments = inject(SentPaymentsService);
  private readonly seller = inject(SellerService);
  private readonly pageModels = inject(ModelDataService);
  private readonly messages = inject(MessageService);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);
  private readonly declarations = viewChild(DeclarationsComponent);
  private readonly optionPicker = viewChild(ChoiceListComponent, { read: ElementRef<HTMLElement> });
  private readonly optionSection = viewChild(SectionComponent, { read: ElementRef<HTMLElement> });

  private modesSubscription?: Subscription;
  protected readonly modes = signal<Outcome<readonly string[]> | undefined>(undefined);
  protected readonly banks = signal<readonly string[]>([]);
  /** The payment that went out before and was not refused: another one might pay twice. */
  protected readonly sentPayment = signal<SentPayment | undefined>(undefined);
  /** Whether the back end has said that the premium is unpaid after all. */
  protected readonly isPaymentClear = signal(true);

  protected readonly modesUnknown = MODES_UNKNOWN;
  protected readonly notReceivedText = notReceivedText();
  protected readonly sentPaymentInWords = sentPaymentInWords;
  protected readonly today = new Date();
  protected readonly form = new FormGroup({
    way: textControl(),
    Receipt: new FormGroup({
      chosen: new FormArray<ReceiptForm>([]),
      expiryDate: textControl(
        dateValidator,
        validator((date) => !(toDate(date) > this.today), 'Enter a date that is not in the future'),
      ),
    }),
    Cheque: chequeForm(
      () => this.startDate(),
      () => this.banks(),
      () => this.settings().lateChequeMessage,
    ),
    FundsTransfer: textControl(Validators.required),
    ApprovedReference: textControl(Validators.required),
    declared: new FormControl<readonly boolean[]>([], { nonNullable: true }),
    /** The facts that were declared to be true */
    declaredOf: new FormControl(0, { nonNullable: true }),
  });
  private readonly entries = formSignal(this.form, (form) => form.getRawValue());

  protected readonly quoteId = computed(() => this.record().product.quoteId(this.record().value()));
  protected readonly startDate = computed(() => this.settings().startDate(this.record().value()));
  protected readonly isPaid = computed(() => isPaid(this.record().value()));
  protected readonly isBlocked = computed(() => this.isPaid() || !this.isPaymentClear());
  protected readonly options = computed(() => {
    const { offlinePaymentRules } = this.settings();
    const modes = this.modes();
    const offered = offeredOptions(
      offlinePaymentRules
        ? allowedPaymentTypes(offlinePaymentRules, modes?.ok ? modes.value : [])
        : [],
    );
    // Nobody sends a link to themselves.
    return offered.filter(({ value }) => value !== 'link' || !this.seller.isCustomer());
  });
  protected readonly option = computed(
    () =>
      this.options().find(({ value }) => value === this.entries().way)?.value as
        OfflineOption | undefined,
  );
  private readonly optionRules = computed((): PaymentTypeRules => {
    const option = this.option();
    return (
      (option && option !== 'link' && this.settings().offlinePaymentRules?.byType[option]) || {}
    );
  });
  protected readonly needsDeclarations = computed(
    () => this.optionRules().asksDeclarations && this.record().value().documentUpload !== 'Yes',
  );
  /** What the entered amounts leave open. Otherwise the bank takes the whole premium. */
  private readonly missingAmount = computed(() => {
    const { Receipt, Cheque } = this.entries();
    const premium = this.record().premium();
    if (this.option() === 'Cheque') return missingAmount(premium, [Cheque]);
    return this.option() === 'Receipt' ? missingAmount(premium, Receipt.chosen) : 0;
  });
  private readonly shortfall = computed(() => {
    const option = this.option();
    return !option || option === 'link'
      ? 0
      : this.settings().shortfall(this.record().value(), option);
  });
  protected readonly allowedAmounts = computed(() =>
    allowedAmountsInWords(this.record().premium(), this.shortfall()),
  );
  protected readonly note = computed(() => {
    if (this.isBlocked()) return '';
    return this.option()
      ? missingInWords(this.missingAmount(), this.shortfall())
      : 'Choose how to pay';
  });
  protected readonly action = computed(() => {
    if (this.isBlocked()) return 'See the proposal';
    return this.option() === 'link' ? 'Send the link' : 'Record payment';
  });

  constructor() {
    effect(() => {
      const top = this.optionSection()?.nativeElement.getBoundingClientRect().top ?? 0;
      const chosen = this.optionPicker()?.nativeElement.querySelector(':checked');
      // The chosen way stays in view: whoever chooses by keyboard is still there.
      if (top > window.innerHeight - BOTTOM_MARGIN) chosen?.scrollIntoView();
    });
  }

  ngOnInit(): void {
    const { offlinePaymentRules } = this.settings();
    const canPayOffline =
      offlinePaymentRules && (offlinePaymentRules.forCustomers || !this.seller.isCustomer());
    if (!canPayOffline || !this.mayPay()) return this.openSummary();
    this.policies
      .getAllBanks(offlinePaymentRules.receiptSource)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((outcome) => outcome.ok && this.banks.set(outcome.value));
    const { expiryDate } = this.form.controls.Receipt.controls;
    if (this.settings().receiptDate === 'required') expiryDate.addValidators(Validators.required);
    const entries = this.form.getRawValue();
    entries.Cheque.amount = amountText(this.record().premium());
    entries.Receipt.expiryDate = this.record().value().receiptExpiryDate ?? '';
    const ticked = this.pageModels.getPageModel('ticked');
    if (ticked?.quoteId === this.quoteId()) entries.declared = ticked.ticks;
    const withDraft = this.record().withDraft(entries, this.form);
    if (withDraft.declaredOf && withDraft.declaredOf !== this.factsHash())
      withDraft.declared = entries.declared;
    const { chosen } = this.form.controls.Receipt.controls;
    const { maxReceipts, noAmountMessage } = this.settings(); // fewer may be taken by now
    withDraft.Receipt.chosen = withCurrentAmounts(
      this.record().premium(),
      withDraft.Receipt.chosen.slice(0, maxReceipts),
    );
    for (const one of withDraft.Receipt.chosen) chosen.push(receiptForm(one, noAmountMessage));
    this.form.patchValue(withDraft);
    this.loadModes();
    this.checkSentPayment();
  }

  /** The address alone leads here too, but the customer has to agree first: by code, on paper or by link. */
  private mayPay(): boolean {
    const record = this.record().value();
    return this.isPaid() || hasAgreed(record) || record.offlineConsent === 'Yes';
  }

  /** A payment can have gone out before a reload, or without a clear answer. */
  private checkSentPayment(): void {
    const payment = this.sentPayments.lastPayment(this.quoteId());
    if (!payment) return;
    this.sentPayment.set(payment);
    this.isPaymentClear.set(false);
    this.payments
      .loadIsPaid(this.record(), this.settings())
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((outcome) => {
        if (!outcome.ok) return;
        if (outcome.value) this.record().change((copy) => void (copy.isPaymentDone = 'Yes'));
        this.record().store();
        this.isPaymentClear.set(true);
      });
  }

  protected loadModes(): void {
    this.modes.set(undefined);
    this.modesSubscription?.unsubscribe(); // a late failure would take back what the newer answer has brought
    this.modesSubscription = this.policies
      .getpaymentModes(this.settings().offlinePaymentRules!)
      .pipe(allowLateReply(), takeUntilDestroyed(this.destroyRef))
      .subscribe((modes) => {
        this.modes.set(modes);
        const [only, ...others] = this.options();
        // A link asks the customer: nobody sends one without having chosen that.
        if (!modes.ok || !only || others.length || only.value === 'link') return;
        this.form.patchValue({ way: only.value });
      });
  }

  protected continueSale(): void {
    const option = this.option();
    if (this.isBlocked()) this.openSummary();
    else if (option === 'link') this.sendLink();
    else if (option) this.pay(option);
  }

  private openSummary(): void {
    // The way back must not lead here again.
    void this.router.navigateByUrl(summaryAddress(this.record().product), { replaceUrl: true });
  }

  private pay(type: PaymentType): void {
    const record = this.record();
    const settings = this.settings();
    const form: AbstractControl | undefined =
      type === 'DirectDebitFromRUVIVO' ? undefined : this.form.controls[type];
    const declarations = this.declarations();
    if (!form?.invalid && declarations?.isComplete() === false) {
      this.messages.clear(); // of entries that are corrected by now
      return declarations.showMissing();
    }

    const payment: Step<R, boolean> = {
      waiting: 'Recording the payment',
      prepare: (copy) => {
        if (settings.receiptDate && type === 'Receipt') {
          const date = this.form.getRawValue().Receipt.expiryDate;
          assignTo(copy as OfflineRecord, {
            receiptExpiryDate: date,
            receiptCheck: date ? 'Yes' : 'No',
          });
        }
        return this.amountProblems(type);
      },
      send: () =>
        this.sendIfUnchanged(() => {
          const entries = this.form.getRawValue();
          this.sentPayments.notePayment(this.quoteId(), {
            payment: paymentInWords(type, entries),
            missing: this.missingAmount(),
          });
          return this.payments
            .pay(record, settings, type, entries)
            .pipe(map((outcome) => this.handleOutcome(outcome)));
        }),
      accept: (copy, isPaid) => {
        if (isPaid) copy.isPaymentDone = 'Yes';
      },
      next: () => {
        this.payments.sendReports(record, settings);
        return this.optionRules().returnsToSummary
          ? summaryAddress(record.product)
          : this.thankYouAddress('offlinepayment');
      },
    };
    record.request(payment, form);
  }

  /**
   * The customer has agreed to what the summary has shown. Somebody else may have changed that since, or paid:
   * then nothing goes out, and the summary opens. Only its facts count, as back ends may spell the rest anew.
   */
  private sendIfUnchanged<T>(send: () => Observable<Outcome<T>>): Observable<Outcome<T>> {
    return this.record()
      .readSaved()
      .pipe(
        switchMap((latest) => {
          if (!latest.ok) return of(latest);
          if (!isPaid(latest.value) && this.factsHash(latest.value) === this.factsHash()) {
            return send();
          }
          this.openSummary();
          return of({ ok: false, messages: [] } as const);
        }),
      );
  }

  /** What the summary tells, as a number */
  protected factsHash(value = this.record().value()): number {
    return toShownProposal(this.record().product, this.settings().sections(value), value).facts;
  }

  private amountProblems(type: PaymentType): readonly string[] {
    if (type === 'Receipt' && !this.form.controls.Receipt.controls.chosen.length)
      return ['Choose a receipt'];
    const isMatching = this.missingAmount() >= 0 && this.missingAmount() <= this.shortfall();
    return isMatching ? [] : [this.settings().wrongAmountMessage ?? 'Total amount not matching'];
  }

  private handleOutcome(outcome: Outcome<boolean>): Outcome<boolean> {
    if (outcome.ok) return outcome;
    const isRefused = !isUnclear(outcome) && !!outcome.messages.length;
    if (isRefused) {
      this.sentPayments.notePayment(this.quoteId(), this.sentPayment());
      this.payments.dropReports(this.record());
    } else this.isPaymentClear.set(false);
    return isRefused ? outcome : { ok: false, messages: [UNCERTAIN_PAYMENT] };
  }

  private sendLink(): void {
    this.record().request({
      waiting: 'Sending the link',
      send: () =>
        this.sendIfUnchanged(() => this.payments.sendLink(this.record(), this.settings())),
      accept: (copy) => {
        copy.sendLinkToCustomer = 'Yes';
      },
      next: () => this.thankYouAddress('preofflinepayment'),
    });
  }

  private thankYouAddress(end: SaleEnd): string {
    return `${this.record().product.root}/${thankYouScreen(end, this.quoteId())}`;
  }
}
