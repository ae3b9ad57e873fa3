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
import { brieflyAtFirst } from '../backend/briefly';
import { isUnanswered, Outcome } from '../backend/outcome';
import { PolicyServicesClient } from '../backend/policy-services-client';
import { follow } from '../fields/control-state';
import { DateComponent } from '../fields/date.component';
import { toDate } from '../fields/dates';
import { PickComponent } from '../fields/pick.component';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { realDate, rule } from '../fields/validators';
import { MessageComponent } from '../look/message.component';
import { SectionComponent } from '../look/section.component';
import { PageComponent } from '../page/page.component';
import { QuoteBarComponent } from '../page/quote-bar.component';
import { endScreen, SaleEnd } from '../record/ended-sale';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { isPaid } from '../record/paid';
import { summaryOf } from '../record/place';
import { Step } from '../record/step';
import { ModelDataService } from '../session/model-data.service';
import { SentPayment } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { DeclarationsComponent } from '../summary/declarations.component';
import { openWays, PaymentType, WayRules } from '../summary/offline-ways';
import { SentPaymentsService } from '../summary/sent-payments.service';
import { shownOf } from '../summary/shown';
import { hasAgreed, WAYS_UNKNOWN } from '../summary/summary.rules';
import { notReceived, sentInWords } from '../summary/words';
import { ChequeComponent, chequeForm } from './cheque.component';
import { OfflinePaymentService } from './offline-payment.service';
import { OfflineRecord, OfflineSettings } from './offline-settings';
import {
  amountsInWords,
  amountToWrite,
  missingInWords,
  missingTo,
  offeredWays,
  OfflineWay,
  paymentInWords,
  receiptsFor,
} from './offline.rules';
import { receiptForm, ReceiptForm, ReceiptsComponent } from './receipts.component';

const UNCERTAIN =
  'We did not get a clear reply, so the premium may already have been paid. Check the proposal before you pay again';

/** On a phone the price bar leaves no room for a field this far up. */
const FOLD = 200;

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
    PickComponent,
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
      [lead]="'Quote ' + quoteId()"
      [busy]="modes() ? '' : 'Loading the payment methods'"
    >
      @if (!isPaid() && sent(); as sent) {
        <ui-message top kind="warn">
          {{ sentInWords(sent) }}.
          {{ isSettled() ? notReceived : 'Check the proposal before you pay again' }}
        </ui-message>
      }
      @if (isPaid()) {
        <ui-message kind="ok">The premium has been paid</ui-message>
      } @else if (isSettled() && modes(); as outcome) {
        @if (!outcome.ok) {
          <ui-message kind="warn">
            <p>{{ waysUnknown }}</p>
            <button matButton type="button" (click)="lookUpModes()">Try again</button>
          </ui-message>
        }
        <ui-pick label="Payment method" [options]="ways()" [control]="form.controls.way" />
        @switch (way()) {
          @case ('Receipt') {
            <ui-section
              heading="Receipts"
              [hint]="settings().mostReceipts === 1 ? 'Choose one' : 'Choose one or two'"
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
                [ways]="settings().offlineWays!"
                [premium]="record().premium()"
                [most]="settings().mostReceipts"
                [noAmount]="settings().noAmount"
              />
            </ui-section>
          }
          @case ('Cheque') {
            <ui-section heading="Cheque">
              <ui-cheque
                [form]="form.controls.Cheque"
                [startDate]="startDate()"
                [banks]="banks()"
                [amounts]="amounts()"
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
              [terms]="record().toRead().terms!"
              [annexes]="record().product.annexes?.(record().value())"
              [ticks]="form.controls.declared.value"
              (ticksChange)="form.patchValue({ declared: $event, declaredOf: facts() })"
            />
          </ui-section>
        }
      }
      <ui-quote-bar
        [record]="record()"
        [action]="action()"
        [disabled]="!way() && !isOver()"
        [note]="note()"
        (next)="goOn()"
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
  private readonly pages = inject(ModelDataService);
  private readonly messages = inject(MessageService);
  private readonly router = inject(Router);
  private readonly screen = inject(DestroyRef);
  private readonly declarations = viewChild(DeclarationsComponent);
  private readonly choice = viewChild(PickComponent, { read: ElementRef<HTMLElement> });
  private readonly fields = viewChild(SectionComponent, { read: ElementRef<HTMLElement> });

  private look?: Subscription;
  protected readonly modes = signal<Outcome<readonly string[]> | undefined>(undefined);
  protected readonly banks = signal<readonly string[]>([]);
  /** The payment that went out before and was not refused: another one might pay twice. */
  protected readonly sent = signal<SentPayment | undefined>(undefined);
  /** Whether the back end has said that the premium is unpaid after all. */
  protected readonly isSettled = signal(true);

  protected readonly waysUnknown = WAYS_UNKNOWN;
  protected readonly notReceived = notReceived();
  protected readonly sentInWords = sentInWords;
  protected readonly today = new Date();
  protected readonly form = new FormGroup({
    way: textControl(),
    Receipt: new FormGroup({
      chosen: new FormArray<ReceiptForm>([]),
      expiryDate: textControl(
        realDate,
        rule((date) => !(toDate(date) > this.today), 'Enter a date that is not in the future'),
      ),
    }),
    Cheque: chequeForm(
      () => this.startDate(),
      () => this.banks(),
      () => this.settings().lateCheque,
    ),
    FundsTransfer: textControl(Validators.required),
    ApprovedReference: textControl(Validators.required),
    declared: new FormControl<readonly boolean[]>([], { nonNullable: true }),
    /** The facts that were declared to be true */
    declaredOf: new FormControl(0, { nonNullable: true }),
  });
  private readonly entries = follow(this.form, (form) => form.getRawValue());

  protected readonly quoteId = computed(() => this.record().product.quoteId(this.record().value()));
  protected readonly startDate = computed(() => this.settings().startDate(this.record().value()));
  protected readonly isPaid = computed(() => isPaid(this.record().value()));
  protected readonly isOver = computed(() => this.isPaid() || !this.isSettled());
  protected readonly ways = computed(() => {
    const { offlineWays } = this.settings();
    const modes = this.modes();
    const ways = offeredWays(
      offlineWays ? openWays(offlineWays, modes?.ok ? modes.value : []) : [],
    );
    // Nobody sends a link to themselves.
    return ways.filter(({ value }) => value !== 'link' || !this.seller.isCustomer());
  });
  protected readonly way = computed(
    () =>
      this.ways().find(({ value }) => value === this.entries().way)?.value as
        OfflineWay | undefined,
  );
  private readonly rules = computed((): WayRules => {
    const way = this.way();
    return (way && way !== 'link' && this.settings().offlineWays?.rules[way]) || {};
  });
  protected readonly needsDeclarations = computed(
    () => this.rules().asksDeclarations && this.record().value().documentUpload !== 'Yes',
  );
  /** What the entered amounts leave open. Otherwise the bank takes the whole premium. */
  private readonly missing = computed(() => {
    const { Receipt, Cheque } = this.entries();
    const premium = this.record().premium();
    if (this.way() === 'Cheque') return missingTo(premium, [Cheque]);
    return this.way() === 'Receipt' ? missingTo(premium, Receipt.chosen) : 0;
  });
  private readonly shortfall = computed(() => {
    const way = this.way();
    return !way || way === 'link' ? 0 : this.settings().shortfall(this.record().value(), way);
  });
  protected readonly amounts = computed(() =>
    amountsInWords(this.record().premium(), this.shortfall()),
  );
  protected readonly note = computed(() => {
    if (this.isOver()) return '';
    return this.way() ? missingInWords(this.missing(), this.shortfall()) : 'Choose how to pay';
  });
  protected readonly action = computed(() => {
    if (this.isOver()) return 'See the proposal';
    return this.way() === 'link' ? 'Send the link' : 'Record payment';
  });

  constructor() {
    effect(() => {
      const top = this.fields()?.nativeElement.getBoundingClientRect().top ?? 0;
      const chosen = this.choice()?.nativeElement.querySelector(':checked');
      // The chosen way stays in view: whoever chooses by keyboard is still there.
      if (top > window.innerHeight - FOLD) chosen?.scrollIntoView();
    });
  }

  ngOnInit(): void {
    const { offlineWays } = this.settings();
    const isOpen = offlineWays && (offlineWays.forCustomers || !this.seller.isCustomer());
    if (!isOpen || !this.mayPay()) return this.openSummary();
    this.policies
      .getAllBanks(offlineWays.registry)
      .pipe(takeUntilDestroyed(this.screen))
      .subscribe((outcome) => outcome.ok && this.banks.set(outcome.value));
    const { expiryDate } = this.form.controls.Receipt.controls;
    if (this.settings().receiptDate === 'required') expiryDate.addValidators(Validators.required);
    const entries = this.form.getRawValue();
    entries.Cheque.amount = amountToWrite(this.record().premium());
    entries.Receipt.expiryDate = this.record().value().receiptExpiryDate ?? '';
    const ticked = this.pages.getPageModel('ticked');
    if (ticked?.quoteId === this.quoteId()) entries.declared = ticked.ticks;
    const known = this.record().draft(entries, this.form);
    if (known.declaredOf && known.declaredOf !== this.facts()) known.declared = entries.declared;
    const { chosen } = this.form.controls.Receipt.controls;
    const { mostReceipts, noAmount } = this.settings(); // fewer may be taken by now
    known.Receipt.chosen = receiptsFor(
      this.record().premium(),
      known.Receipt.chosen.slice(0, mostReceipts),
    );
    for (const one of known.Receipt.chosen) chosen.push(receiptForm(one, noAmount));
    this.form.patchValue(known);
    this.lookUpModes();
    this.lookUpPayment();
  }

  /** The address alone leads here too, but the customer has to agree first: by code, on paper or by link. */
  private mayPay(): boolean {
    const record = this.record().value();
    return this.isPaid() || hasAgreed(record) || record.offlineConsent === 'Yes';
  }

  /** A payment can have gone out before a reload, or without a clear answer. */
  private lookUpPayment(): void {
    const payment = this.sentPayments.of(this.quoteId());
    if (!payment) return;
    this.sent.set(payment);
    this.isSettled.set(false);
    this.payments
      .isPaid(this.record(), this.settings())
      .pipe(takeUntilDestroyed(this.screen))
      .subscribe((outcome) => {
        if (!outcome.ok) return;
        if (outcome.value) this.record().change((copy) => void (copy.isPaymentDone = 'Yes'));
        this.record().save();
        this.isSettled.set(true);
      });
  }

  protected lookUpModes(): void {
    this.modes.set(undefined);
    this.look?.unsubscribe(); // a late failure would take back what the newer answer has brought
    this.look = this.policies
      .getpaymentModes(this.settings().offlineWays!)
      .pipe(brieflyAtFirst(), takeUntilDestroyed(this.screen))
      .subscribe((modes) => {
        this.modes.set(modes);
        const [only, ...others] = this.ways();
        // A link asks the customer: nobody sends one without having chosen that.
        if (!modes.ok || !only || others.length || only.value === 'link') return;
        this.form.patchValue({ way: only.value });
      });
  }

  protected goOn(): void {
    const way = this.way();
    if (this.isOver()) this.openSummary();
    else if (way === 'link') this.sendLink();
    else if (way) this.pay(way);
  }

  private openSummary(): void {
    // The way back must not lead here again.
    void this.router.navigateByUrl(summaryOf(this.record().product), { replaceUrl: true });
  }

  private pay(type: PaymentType): void {
    const record = this.record();
    const settings = this.settings();
    const form: AbstractControl | undefined =
      type === 'DirectDebitFromRUVIVO' ? undefined : this.form.controls[type];
    const declarations = this.declarations();
    if (!form?.invalid && declarations?.isComplete() === false) {
      this.messages.clear(); // of entries that are corrected by now
      return declarations.ask();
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
        return this.problems(type);
      },
      send: () =>
        this.ifCurrent(() => {
          const entries = this.form.getRawValue();
          this.sentPayments.note(this.quoteId(), {
            payment: paymentInWords(type, entries),
            missing: this.missing(),
          });
          return this.payments
            .pay(record, settings, type, entries)
            .pipe(map((outcome) => this.judge(outcome)));
        }),
      accept: (copy, isPaid) => {
        if (isPaid) copy.isPaymentDone = 'Yes';
      },
      next: () => {
        this.payments.report(record, settings);
        return this.rules().goesOn ? summaryOf(record.product) : this.thankYou('offlinepayment');
      },
    };
    record.request(payment, form);
  }

  /**
   * The customer has agreed to what the summary has shown. Somebody else may have changed that since, or paid:
   * then nothing goes out, and the summary opens. Only its facts count, as back ends may spell the rest anew.
   */
  private ifCurrent<T>(send: () => Observable<Outcome<T>>): Observable<Outcome<T>> {
    return this.record()
      .latest()
      .pipe(
        switchMap((latest) => {
          if (!latest.ok) return of(latest);
          if (!isPaid(latest.value) && this.facts(latest.value) === this.facts()) {
            return send();
          }
          this.openSummary();
          return of({ ok: false, messages: [] } as const);
        }),
      );
  }

  /** What the summary tells, as a number */
  protected facts(value = this.record().value()): number {
    return shownOf(this.record().product, this.settings().sections(value), value).facts;
  }

  private problems(type: PaymentType): readonly string[] {
    if (type === 'Receipt' && !this.form.controls.Receipt.controls.chosen.length)
      return ['Choose a receipt'];
    const isMatching = this.missing() >= 0 && this.missing() <= this.shortfall();
    return isMatching ? [] : [this.settings().wrongAmount ?? 'Total amount not matching'];
  }

  private judge(outcome: Outcome<boolean>): Outcome<boolean> {
    if (outcome.ok) return outcome;
    const isRefused = !isUnanswered(outcome) && !!outcome.messages.length;
    if (isRefused) {
      this.sentPayments.note(this.quoteId(), this.sent());
      this.payments.forget(this.record());
    } else this.isSettled.set(false);
    return isRefused ? outcome : { ok: false, messages: [UNCERTAIN] };
  }

  private sendLink(): void {
    this.record().request({
      waiting: 'Sending the link',
      send: () => this.ifCurrent(() => this.payments.sendLink(this.record(), this.settings())),
      accept: (copy) => {
        copy.sendLinkToCustomer = 'Yes';
      },
      next: () => this.thankYou('preofflinepayment'),
    });
  }

  private thankYou(end: SaleEnd): string {
    return `${this.record().product.root}/${endScreen(end, this.quoteId())}`;
  }
}
