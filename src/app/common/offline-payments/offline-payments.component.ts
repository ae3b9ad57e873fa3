/*
 * Lets the user choose an offline payment method, enter its details and tick the declarations,
 * then records the payment or sends a payment link. The inputs, the loaded payment modes and a
 * signal that mirrors the form feed computed values for the options, the amount check and the
 * button. Before anything is sent, the saved quote is loaded again and compared with the one shown
 * here. A payment is noted in the browser before it goes out. The reply then leads to the next
 * screen, to a refusal that can be corrected, or to an unclear state that blocks another payment.
 */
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
import { assignKnownFields } from '../assign-to';
import { isUnclearOutcome, Outcome } from '../backend/outcome';
import { PolicyServicesClient } from '../backend/policy-services-client';
import { emitNoReplyThenLateReply } from '../backend/short-timeout';
import { ChoiceListComponent } from '../fields/choice-list.component';
import { createFormSignal } from '../fields/control-state';
import { DateComponent } from '../fields/date.component';
import { parseDate } from '../fields/dates';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { createValidator, dateValidator } from '../fields/validators';
import { MessageComponent } from '../look/message.component';
import { SectionComponent } from '../look/section.component';
import { PageComponent } from '../page/page.component';
import { QuoteBarComponent } from '../page/quote-bar.component';
import { isPaid } from '../product/paid';
import { getThankYouPath, SaleEnd } from '../product/sale-end';
import { getSummaryAddress } from '../product/screen-addresses';
import { CurrentSale } from '../record/current-sale';
import { MessageService } from '../record/message.service';
import { Step } from '../record/step';
import { ModelDataService } from '../session/model-data.service';
import { SentPayment } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { DeclarationsComponent } from '../summary/declarations.component';
import {
  listAllowedPaymentTypes,
  PaymentType,
  PaymentTypeRules,
} from '../summary/offline-payment-rules';
import { SentPaymentsService } from '../summary/sent-payments.service';
import { hashShownProposal } from '../summary/shown-proposal';
import { describeSentPayment, getDoublePaymentWarning } from '../summary/summary-texts';
import { hasCustomerAgreed, PAYMENT_MODES_UNKNOWN_TEXT } from '../summary/summary.rules';
import { ChequeComponent, createChequeForm } from './cheque.component';
import { OfflinePaymentService } from './offline-payment.service';
import { OfflinePaymentRecord, OfflinePaymentSettings } from './offline-settings';
import {
  calculateMissingAmount,
  describePayment,
  formatAmountForField,
  getAllowedAmountsText,
  getAmountDifferenceText,
  listOfflinePaymentOptions,
  OfflineOption,
  updateDefaultReceiptAmounts,
} from './offline.rules';
import { createReceiptForm, ReceiptForm, ReceiptsComponent } from './receipts.component';

/**
 * Replaces the messages of an outcome that doesn't clearly refuse the payment.
 */
const UNCERTAIN_PAYMENT_TEXT =
  'We did not get a clear reply, so the premium may already have been paid. Check the proposal before you pay again';

/** The height in pixels of the price bar, which covers the bottom of the screen on a phone. */
const BOTTOM_MARGIN = 200;

/** Page for payments that aren't made online, such as cheques. */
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
      [currentSale]="currentSale()"
      title="How will the premium be paid?"
      [intro]="'Quote ' + quoteId()"
      [pageBusyText]="paymentModesOutcome() ? '' : 'Loading the payment methods'"
    >
      @if (!isPremiumPaid() && lastSentPayment(); as sent) {
        <ui-message top kind="warn">
          {{ describeSentPayment(sent) }}.
          {{
            isPaymentStatusKnown()
              ? doublePaymentWarning
              : 'Check the proposal before you pay again'
          }}
        </ui-message>
      }
      @if (isPremiumPaid()) {
        <ui-message kind="ok">The premium has been paid</ui-message>
      } @else if (isPaymentStatusKnown() && paymentModesOutcome(); as outcome) {
        @if (!outcome.ok) {
          <ui-message kind="warn">
            <p>{{ paymentModesUnknownText }}</p>
            <button matButton type="button" (click)="loadModesAndPreselectOnlyOption()">
              Try again
            </button>
          </ui-message>
        }
        <ui-choice-list
          label="Payment method"
          [options]="paymentOptions()"
          [control]="paymentForm.controls.way"
        />
        @switch (chosenPaymentOption()) {
          @case ('Receipt') {
            <ui-section
              heading="Receipts"
              [hint]="paymentSettings().maxReceipts === 1 ? 'Choose one' : 'Choose one or two'"
            >
              @if (paymentSettings().receiptDateRequirement; as need) {
                <ui-date
                  [label]="'Date on the receipt' + (need === 'optional' ? ' (optional)' : '')"
                  [max]="today"
                  [control]="paymentForm.controls.Receipt.controls.expiryDate"
                />
              }
              <ui-receipts
                [chosenReceiptForms]="paymentForm.controls.Receipt.controls.chosen"
                [paymentRules]="paymentSettings().offlinePaymentRules!"
                [premium]="currentSale().premium()"
                [maxReceipts]="paymentSettings().maxReceipts"
                [invalidAmountMessage]="paymentSettings().invalidAmountMessage"
              />
            </ui-section>
          }
          @case ('Cheque') {
            <ui-section heading="Cheque">
              <ui-cheque
                [form]="paymentForm.controls.Cheque"
                [policyStartDate]="policyStartDate()"
                [bankNames]="bankNames()"
                [allowedAmountsText]="allowedAmountsText()"
              />
            </ui-section>
          }
          @case ('FundsTransfer') {
            <ui-section heading="Fund transfer">
              <ui-text label="Transfer reference" [control]="paymentForm.controls.FundsTransfer" />
            </ui-section>
          }
          @case ('ApprovedReference') {
            <ui-section heading="Approved payment">
              <ui-text
                label="Approval reference"
                [control]="paymentForm.controls.ApprovedReference"
              />
            </ui-section>
          }
        }
        @if (needsDeclarations()) {
          <ui-section heading="Declarations">
            <ui-declarations
              [termsFileName]="currentSale().productWithTermsAndOffers().terms!"
              [annexFilesByName]="currentSale().product.annexFilesByName?.(currentSale().value())"
              [declarationTicks]="paymentForm.controls.declared.value"
              (declarationTicksChange)="
                paymentForm.patchValue({ declared: $event, declaredOf: hashSummaryFacts() })
              "
            />
          </ui-section>
        }
      }
      <ui-quote-bar
        [currentSale]="currentSale()"
        [buttonLabel]="continueButtonLabel()"
        [disabled]="!chosenPaymentOption() && !isPaymentBlocked()"
        [priceNote]="continueButtonNote()"
        (buttonClicked)="continueSale()"
      />
    </ui-page>
  `,
})
export class OfflinePaymentsComponent<R extends OfflinePaymentRecord> implements OnInit {
  readonly currentSale = input.required<CurrentSale<R>>();
  readonly paymentSettings = input.required<OfflinePaymentSettings<R>>();

  private readonly policyServicesClient = inject(PolicyServicesClient);
  private readonly offlinePaymentService = inject(OfflinePaymentService);
  private readonly sentPaymentsService = inject(SentPaymentsService);
  private readonly sellerService = inject(SellerService);
  private readonly pageModels = inject(ModelDataService);
  private readonly messageService = inject(MessageService);
  private readonly router = inject(Router);
  /**
   * Passed to `takeUntilDestroyed` explicitly, because the subscriptions start outside an
   * injection context.
   */
  private readonly destroyRef = inject(DestroyRef);
  /**
   * Undefined while the declarations aren't shown, which `recordPayment` takes as nothing to tick.
   */
  private readonly declarationsComponent = viewChild(DeclarationsComponent);
  private readonly paymentOptionsElement = viewChild(ChoiceListComponent, {
    read: ElementRef<HTMLElement>,
  });
  /**
   * Finds the first section on the page. That is the details of the chosen method or, for a method
   * without a details section, the declarations if they are shown.
   */
  private readonly paymentDetailsElement = viewChild(SectionComponent, {
    read: ElementRef<HTMLElement>,
  });

  /**
   * Kept so that another try can cancel the request before it.
   */
  private paymentModesSubscription?: Subscription;
  /**
   * Undefined while loading, which makes the page show its busy text. A failed outcome shows the
   * button to try again, but the options stay usable.
   */
  protected readonly paymentModesOutcome = signal<Outcome<readonly string[]> | undefined>(
    undefined,
  );
  /**
   * Stays empty if loading fails, and the cheque form then accepts any bank name.
   */
  protected readonly bankNames = signal<readonly string[]>([]);
  /** An earlier payment for this quote that wasn't refused. The page warns of it, so that nobody pays twice. */
  protected readonly lastSentPayment = signal<SentPayment | undefined>(undefined);
  /** False while it is unclear whether an earlier payment has been recorded. */
  protected readonly isPaymentStatusKnown = signal(true);

  protected readonly paymentModesUnknownText = PAYMENT_MODES_UNKNOWN_TEXT;
  protected readonly doublePaymentWarning = getDoublePaymentWarning();
  protected readonly describeSentPayment = describeSentPayment;
  /**
   * Used by both the date picker and the validator of the receipt date, so that they agree on the
   * latest date.
   */
  protected readonly today = new Date();
  /**
   * The controls for payment details are named after the payment types, because `recordPayment`
   * looks them up by type. The form as a whole is usually invalid, since the required fields of
   * the other methods stay empty, so just the control of the chosen type is passed on for
   * validation.
   */
  protected readonly paymentForm = new FormGroup({
    way: textControl(),
    Receipt: new FormGroup({
      chosen: new FormArray<ReceiptForm>([]),
      expiryDate: textControl(
        dateValidator,
        createValidator(
          (date) => !(parseDate(date) > this.today),
          'Enter a date that is not in the future',
        ),
      ),
    }),
    Cheque: createChequeForm(
      () => this.policyStartDate(),
      () => this.bankNames(),
      () => this.paymentSettings().lateChequeMessage,
    ),
    FundsTransfer: textControl(Validators.required),
    ApprovedReference: textControl(Validators.required),
    declared: new FormControl<readonly boolean[]>([], { nonNullable: true }),
    /**
     * Hash of the facts in the summary when the user ticked the declarations. If the facts have changed since, these
     * ticks aren't restored from the draft.
     */
    declaredOf: new FormControl(0, { nonNullable: true }),
  });
  /**
   * Computed signals don't notice changes in a reactive form. They read the entries from this
   * signal instead, so that amounts and options stay up to date while the user types.
   */
  private readonly paymentEntries = createFormSignal(this.paymentForm, (form) =>
    form.getRawValue(),
  );

  protected readonly quoteId = computed(() =>
    this.currentSale().product.quoteId(this.currentSale().value()),
  );
  protected readonly policyStartDate = computed(() =>
    this.paymentSettings().policyStartDate(this.currentSale().value()),
  );
  protected readonly isPremiumPaid = computed(() => isPaid(this.currentSale().value()));
  /**
   * While this is true, the button opens the summary instead of paying. An unclear status blocks
   * as firmly as a paid premium, because a second payment could be a double one.
   */
  protected readonly isPaymentBlocked = computed(
    () => this.isPremiumPaid() || !this.isPaymentStatusKnown(),
  );
  /**
   * While the modes are loading or have failed, an empty list stands in for them, so the payment
   * types then follow from the rules alone. Without any rules, no payment types are passed on.
   */
  protected readonly paymentOptions = computed(() => {
    const { offlinePaymentRules } = this.paymentSettings();
    const modesOutcome = this.paymentModesOutcome();
    const offeredOptions = listOfflinePaymentOptions(
      offlinePaymentRules
        ? listAllowedPaymentTypes(offlinePaymentRules, modesOutcome?.ok ? modesOutcome.value : [])
        : [],
    );
    // The link is sent to the customer, so customers themselves don't get this option.
    return offeredOptions.filter(
      ({ value }) => value !== 'link' || !this.sellerService.isCustomer(),
    );
  });
  /**
   * Looks the choice up among the current options, because the form may hold one that is no longer
   * offered, for example from a draft. The result is then undefined, no details are shown and the
   * button is disabled unless payment is blocked.
   */
  protected readonly chosenPaymentOption = computed(
    () =>
      this.paymentOptions().find(({ value }) => value === this.paymentEntries().way)?.value as
        OfflineOption | undefined,
  );
  /**
   * Falls back to an empty object for the link, for no choice and for a type without rules, so
   * that readers can treat each flag as not set.
   */
  private readonly chosenOptionRules = computed((): PaymentTypeRules => {
    const option = this.chosenPaymentOption();
    return (
      (option &&
        option !== 'link' &&
        this.paymentSettings().offlinePaymentRules?.rulesByType[option]) ||
      {}
    );
  });
  /**
   * Declarations are skipped if the record says that the documents have been uploaded.
   */
  protected readonly needsDeclarations = computed(
    () =>
      this.chosenOptionRules().needsDeclarations &&
      this.currentSale().value().documentUpload !== 'Yes',
  );
  /** The part of the premium that the entered amounts don't cover. 0 for payment types without an amount field. */
  private readonly missingAmount = computed(() => {
    const { Receipt, Cheque } = this.paymentEntries();
    const premium = this.currentSale().premium();
    if (this.chosenPaymentOption() === 'Cheque') return calculateMissingAmount(premium, [Cheque]);
    return this.chosenPaymentOption() === 'Receipt'
      ? calculateMissingAmount(premium, Receipt.chosen)
      : 0;
  });
  /**
   * The link and a missing choice aren't payment types, so the product's function isn't asked
   * about them.
   */
  private readonly allowedShortfall = computed(() => {
    const option = this.chosenPaymentOption();
    return !option || option === 'link'
      ? 0
      : this.paymentSettings().allowedShortfall(this.currentSale().value(), option);
  });
  protected readonly allowedAmountsText = computed(() =>
    getAllowedAmountsText(this.currentSale().premium(), this.allowedShortfall()),
  );
  /**
   * Empty while payment is blocked, since the button then leads to the proposal and a hint about
   * amounts would mislead.
   */
  protected readonly continueButtonNote = computed(() => {
    if (this.isPaymentBlocked()) return '';
    return this.chosenPaymentOption()
      ? getAmountDifferenceText(this.missingAmount(), this.allowedShortfall())
      : 'Choose how to pay';
  });
  /**
   * Tests the same conditions in the same order as `continueSale`. Change both together, or the
   * label will announce a different action from the one that follows.
   */
  protected readonly continueButtonLabel = computed(() => {
    if (this.isPaymentBlocked()) return 'See the proposal';
    return this.chosenPaymentOption() === 'link' ? 'Send the link' : 'Record payment';
  });

  constructor() {
    // Runs again when either query finds another element, for example when a different method
    // shows its own section. Without a section the top counts as 0, so nothing scrolls. In a
    // window 800 pixels high, the page scrolls if the section starts below 600.
    effect(() => {
      const sectionTop =
        this.paymentDetailsElement()?.nativeElement.getBoundingClientRect().top ?? 0;
      const chosenInput = this.paymentOptionsElement()?.nativeElement.querySelector(':checked');
      // If the details of the chosen option are too far down, scrolls to the option, so that both are visible.
      if (sectionTop > window.innerHeight - BOTTOM_MARGIN) chosenInput?.scrollIntoView();
    });
  }

  /**
   * The setup happens here because required inputs can't be read in the constructor yet. The order
   * matters: validators and defaults come first, then the draft, then the receipt forms, and the
   * requests that may change the form come last.
   */
  ngOnInit(): void {
    const { offlinePaymentRules } = this.paymentSettings();
    // Customers need explicit permission in the rules, while sellers just need rules to exist.
    // Leaving early also ensures that the rules are defined when `loadModesAndPreselectOnlyOption`
    // uses them below.
    const canPayOffline =
      offlinePaymentRules &&
      (offlinePaymentRules.allowsCustomers || !this.sellerService.isCustomer());
    if (!canPayOffline || !this.canOpenOfflinePayments()) return this.openSummary();
    this.policyServicesClient
      .getAllBanks(offlinePaymentRules.receiptSource)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((outcome) => outcome.ok && this.bankNames.set(outcome.value));
    const { expiryDate } = this.paymentForm.controls.Receipt.controls;
    // Has to come before the form is patched, because an added validator takes effect at the
    // control's next update.
    if (this.paymentSettings().receiptDateRequirement === 'required')
      expiryDate.addValidators(Validators.required);
    const entries = this.paymentForm.getRawValue();
    // The cheque starts with the whole premium, so the user edits the amount just when the cheque
    // differs.
    entries.Cheque.amount = formatAmountForField(this.currentSale().premium());
    entries.Receipt.expiryDate = this.currentSale().value().receiptExpiryDate ?? '';
    const storedTicks = this.pageModels.getPageModel('declarationTicks');
    // Ticks stored for another quote are ignored, since they were given for other facts.
    if (storedTicks?.quoteId === this.quoteId()) entries.declared = storedTicks.ticks;
    const draftEntries = this.currentSale().restoreAndTrackDraft(entries, this.paymentForm);
    // A hash of 0 means that no ticks were stored together with facts, so there is nothing to
    // compare. If the facts differ, the ticks fall back to those stored for this quote or, without
    // any, to an empty list.
    if (draftEntries.declaredOf && draftEntries.declaredOf !== this.hashSummaryFacts())
      draftEntries.declared = entries.declared;
    const { chosen: receiptForms } = this.paymentForm.controls.Receipt.controls;
    const { maxReceipts, invalidAmountMessage } = this.paymentSettings(); // the limit may be lower now
    // Cuts surplus receipts before the amounts are updated. With a limit of 1, a draft with two
    // receipts keeps the first, and the update then works with that one alone.
    draftEntries.Receipt.chosen = updateDefaultReceiptAmounts(
      this.currentSale().premium(),
      draftEntries.Receipt.chosen.slice(0, maxReceipts),
    );
    // The receipt forms must exist before the patch below, because patching a form array skips
    // entries that have no control.
    for (const receipt of draftEntries.Receipt.chosen)
      receiptForms.push(createReceiptForm(receipt, invalidAmountMessage));
    this.paymentForm.patchValue(draftEntries);
    // Comes after the patch. Otherwise, the draft could overwrite an option that is preselected by
    // a reply that arrives at once.
    this.loadModesAndPreselectOnlyOption();
    this.checkLastSentPayment();
  }

  /**
   * Whether the customer has agreed to the proposal or already paid. This has to be checked, because users can open the
   * page by its URL.
   */
  private canOpenOfflinePayments(): boolean {
    // A paid quote may open the page too. It then shows that the premium has been paid and offers
    // the way to the proposal.
    const record = this.currentSale().value();
    return this.isPremiumPaid() || hasCustomerAgreed(record) || record.offlineConsent === 'Yes';
  }

  /** If this browser has sent a payment for the quote before, asks the back end whether the premium is paid now. */
  private checkLastSentPayment(): void {
    const payment = this.sentPaymentsService.getLastSentPayment(this.quoteId());
    if (!payment) return;
    this.lastSentPayment.set(payment);
    // Blocks payment before the request starts, so that the user can't pay again while the answer
    // is pending.
    this.isPaymentStatusKnown.set(false);
    this.offlinePaymentService
      .checkQuotePaid(this.currentSale(), this.paymentSettings())
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((outcome) => {
        // A failed check leaves the status unknown, so payment stays blocked on this page. Opening
        // the page again repeats the check.
        if (!outcome.ok) return;
        if (outcome.value)
          this.currentSale().editRecord((copy) => void (copy.isPaymentDone = 'Yes'));
        this.currentSale().storeRecord();
        // Also set if the quote turns out to be unpaid. The user can then pay, but the warning
        // about the earlier payment stays visible.
        this.isPaymentStatusKnown.set(true);
      });
  }

  protected loadModesAndPreselectOnlyOption(): void {
    // Brings back the busy text and hides the options until the new reply arrives.
    this.paymentModesOutcome.set(undefined);
    this.paymentModesSubscription?.unsubscribe(); // a late failure would replace the newer reply
    // One request can deliver two outcomes: a missing reply after a short wait, then the real
    // reply if it still comes. The handler below therefore has to cope with running twice.
    this.paymentModesSubscription = this.policyServicesClient
      .getpaymentModes(this.paymentSettings().offlinePaymentRules!)
      .pipe(emitNoReplyThenLateReply(), takeUntilDestroyed(this.destroyRef))
      .subscribe((modesOutcome) => {
        // Must be set before the options are read, because they are computed from it. If the reply
        // leaves Cheque as the sole option, it gets selected; with Cheque and Receipt, the user
        // has to choose.
        this.paymentModesOutcome.set(modesOutcome);
        const [firstOption, ...otherOptions] = this.paymentOptions();
        // The payment link is never preselected, so that the user doesn't send it by mistake.
        if (!modesOutcome.ok || !firstOption || otherOptions.length || firstOption.value === 'link')
          return;
        this.paymentForm.patchValue({ way: firstOption.value });
      });
  }

  protected continueSale(): void {
    // The block is tested before the option, because a method may still be chosen in the form when
    // the status becomes unclear. Testing the option first would allow a second payment.
    const option = this.chosenPaymentOption();
    if (this.isPaymentBlocked()) this.openSummary();
    else if (option === 'link') this.sendPaymentLink();
    else if (option) this.recordPayment(option);
  }

  private openSummary(): void {
    // Replaces this page in the history, so that the Back button doesn't return to it.
    void this.router.navigateByUrl(getSummaryAddress(this.currentSale().product), {
      replaceUrl: true,
    });
  }

  private recordPayment(type: PaymentType): void {
    const currentSale = this.currentSale();
    const paymentSettings = this.paymentSettings();
    // This type has no entries, so there is no control to validate. The optional chaining below
    // then treats it as valid.
    const form: AbstractControl | undefined =
      type === 'DirectDebitFromRUVIVO' ? undefined : this.paymentForm.controls[type];
    const declarations = this.declarationsComponent();
    // Missing ticks are pointed out once the entries are valid. The comparison with `false`
    // matters: without a declarations component the result is undefined, and the payment goes
    // ahead.
    if (!form?.invalid && declarations?.areAllDeclarationsTicked() === false) {
      this.messageService.clear(); // messages about entries that have been corrected since
      return declarations.showMissingDeclarations();
    }

    // Describes the payment for `sendRequest`: changes and checks on a copy of the record, the
    // request itself, the effect of the reply, and the address to open next.
    const paymentStep: Step<R, boolean> = {
      busyText: 'Recording the payment',
      prepareAndValidate: (copy) => {
        // The offline payment service reads both fields from the record when it builds the
        // request, so they have to be filled in before sending. If an optional date is left empty,
        // `receiptCheck` becomes "No".
        if (paymentSettings.receiptDateRequirement && type === 'Receipt') {
          const date = this.paymentForm.getRawValue().Receipt.expiryDate;
          assignKnownFields(copy as OfflinePaymentRecord, {
            receiptExpiryDate: date,
            receiptCheck: date ? 'Yes' : 'No',
          });
        }
        return this.getAmountErrors(type);
      },
      send: () =>
        this.sendIfProposalUnchanged(() => {
          const entries = this.paymentForm.getRawValue();
          // Stored before the request goes out, so that a trace remains if the page is closed or
          // the reply gets lost. The next visit then finds it and checks the status. A clear
          // refusal puts back the previous value.
          this.sentPaymentsService.storeSentPayment(this.quoteId(), {
            payment: describePayment(type, entries),
            missing: this.missingAmount(),
          });
          return this.offlinePaymentService
            .recordPayment(currentSale, paymentSettings, type, entries)
            .pipe(map((outcome) => this.forgetPaymentIfRefused(outcome)));
        }),
      applyReply: (copy, isPaid) => {
        // An accepted reply can still carry false, which leaves the record unpaid.
        if (isPaid) copy.isPaymentDone = 'Yes';
      },
      next: () => {
        // Started without waiting, so a slow follow-up doesn't hold up the next screen.
        this.offlinePaymentService.sendPostPaymentRequests(currentSale, paymentSettings);
        return this.chosenOptionRules().returnsToSummary
          ? getSummaryAddress(currentSale.product)
          : this.getThankYouAddress('offlinepayment');
      },
    };
    currentSale.sendRequest(paymentStep, form);
  }

  /**
   * Sends the request only if the saved quote still has the facts that the customer has agreed to. If another user has
   * changed the quote or paid for it, the summary opens instead.
   */
  private sendIfProposalUnchanged<T>(send: () => Observable<Outcome<T>>): Observable<Outcome<T>> {
    return this.currentSale()
      .loadSavedRecord()
      .pipe(
        switchMap((latestOutcome) => {
          // If the saved quote can't be loaded, nothing is sent, because a change by someone else
          // couldn't be noticed.
          if (!latestOutcome.ok) return of(latestOutcome);
          // Both versions are hashed with the same function, so equal numbers mean that the
          // compared facts match. The paid check comes on top, to stop a second payment even if
          // the facts are the same.
          if (
            !isPaid(latestOutcome.value) &&
            this.hashSummaryFacts(latestOutcome.value) === this.hashSummaryFacts()
          ) {
            return send();
          }
          this.openSummary();
          // Ends the request as failed but without a message, since the summary is already
          // opening. `forgetPaymentIfRefused` doesn't see this outcome, because the payment was
          // not sent.
          return of({ ok: false, messages: [] } as const);
        }),
      );
  }

  /**
   * Uses the facts part of the hash alone. The same number is stored with the ticks, compared when
   * a draft is restored, and compared again before sending, so all of these have to go through
   * this method.
   */
  protected hashSummaryFacts(value = this.currentSale().value()): number {
    return hashShownProposal(
      this.currentSale().product,
      this.paymentSettings().summarySections(value),
      value,
    ).facts;
  }

  private getAmountErrors(type: PaymentType): readonly string[] {
    // Without this case, a missing receipt would be reported as a wrong amount, because the whole
    // premium would be uncovered.
    if (type === 'Receipt' && !this.paymentForm.controls.Receipt.controls.chosen.length)
      return ['Choose a receipt'];
    // Both limits are included, and paying too much is refused. For a premium of 7359.66 with an
    // allowed shortfall of 100, an amount of 7300 leaves 59.66 and passes. With 7200, 159.66 is
    // missing and the payment is rejected. With 7400, the result is -40.34, which is rejected too.
    const isAmountAllowed =
      this.missingAmount() >= 0 && this.missingAmount() <= this.allowedShortfall();
    return isAmountAllowed
      ? []
      : [this.paymentSettings().wrongAmountMessage ?? 'Total amount not matching'];
  }

  private forgetPaymentIfRefused(outcome: Outcome<boolean>): Outcome<boolean> {
    if (outcome.ok) return outcome;
    // Counts as a refusal just if the outcome is clear and gives at least one reason. A failure
    // without messages is treated as unclear, because the payment may have gone through.
    const isRefused = !isUnclearOutcome(outcome) && !!outcome.messages.length;
    if (isRefused) {
      // The signal still holds the payment from before this attempt, or undefined. Storing it
      // undoes the entry made before sending without losing an earlier payment that may need a
      // warning.
      this.sentPaymentsService.storeSentPayment(this.quoteId(), this.lastSentPayment());
      // The follow-ups were queued before the payment was sent and must not go out for a refused
      // one. In the unclear case they stay, as the premium may have been paid.
      this.offlinePaymentService.removePostPaymentRequests(this.currentSale());
    } else this.isPaymentStatusKnown.set(false);
    return isRefused ? outcome : { ok: false, messages: [UNCERTAIN_PAYMENT_TEXT] };
  }

  private sendPaymentLink(): void {
    // Passes no form, so unfinished entries for other methods don't stop the link. The check for a
    // changed quote still applies, because the link leads the customer to pay for that quote.
    this.currentSale().sendRequest({
      busyText: 'Sending the link',
      send: () =>
        this.sendIfProposalUnchanged(() =>
          this.offlinePaymentService.sendPaymentLink(this.currentSale(), this.paymentSettings()),
        ),
      applyReply: (copy) => {
        copy.sendLinkToCustomer = 'Yes';
      },
      // Uses a different sale end from a recorded payment, since the premium hasn't been paid at
      // this point.
      next: () => this.getThankYouAddress('preofflinepayment'),
    });
  }

  private getThankYouAddress(saleEnd: SaleEnd): string {
    return `${this.currentSale().product.root}/${getThankYouPath(saleEnd, this.quoteId())}`;
  }
}
