import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  OnInit,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { ActivatedRoute, Router } from '@angular/router';
import { format } from 'date-fns';
import { Outcome } from '../backend/outcome';
import { PolicyServicesClient } from '../backend/policy-services-client';
import { QuoteRow, ThankYouModel, YesNo } from '../common.model';
import { maskEmail, maskTail } from '../fields/masks';
import { rupees } from '../fields/money';
import { FilesService } from '../files/files.service';
import { Fact, FactsComponent } from '../look/facts.component';
import { FamilyArtComponent } from '../look/family-art.component';
import { IconName } from '../look/icon-names';
import { IconComponent } from '../look/icon.component';
import { PageComponent } from '../page/page.component';
import { forgetEnd } from '../record/ended-sale';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { summaryOf } from '../record/place';
import { ModelDataService } from '../session/model-data.service';
import { EndAction, endingOf, isKnown } from './endings';
import { ConsentSettings, Declarations, ThankYouSettings } from './thank-you-settings';
import { callerAddress, dutiesOf, firstVisit, isKept } from './thank-you.rules';

interface Action {
  label: string;
  icon?: IconName;
  act(): void;
}

/** How a sale ended, and what comes next. */
@Component({
  selector: 'ui-sale-end',
  imports: [FactsComponent, FamilyArtComponent, IconComponent, MatButton, PageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './sale-end.component.html',
  styleUrl: './sale-end.component.css',
})
export class SaleEndComponent<R extends { documentUpload?: YesNo }> implements OnInit {
  readonly record = input.required<OpenRecord<R>>();
  readonly settings = input.required<ThankYouSettings<R>>();

  private readonly pages = inject(ModelDataService);
  private readonly messages = inject(MessageService);
  private readonly router = inject(Router);
  private readonly policies = inject(PolicyServicesClient);
  private readonly files = inject(FilesService);
  private readonly screen = inject(DestroyRef);

  private readonly reported = reportedSale();
  private readonly time = firstVisit(this.pages);
  private readonly quote = signal<QuoteRow | undefined>(undefined);
  private readonly checking = signal(false);
  protected readonly busy = signal('');

  private readonly quoteId = computed(
    () => this.record().product.quoteId(this.record().value()) || this.reported.quoteId || '',
  );
  /** Banks may lead back to another browser tab, which doesn't know the sale. */
  private readonly isElsewhere = computed(() => !this.record().wasStored && !!this.quoteId());
  private readonly agent = computed(() => this.settings().agent(this.record().value()));
  /** Who asks about the quote. A customer has no key: the summary has left the agent's. */
  private readonly asker = computed(() =>
    this.agent()?.agentId ? this.agent() : this.pages.getPageModel('userLoginAuth'),
  );
  protected readonly ending = computed(() => {
    // Nothing is said about a payment before the back end has told what it knows.
    if (this.checking() && !isKnown(this.reported.status)) return undefined;
    const covered = () => this.settings().covered(this.record().value());
    return endingOf(this.reported.status, this.quote(), covered);
  });
  protected readonly amount = computed(() => {
    if (!this.ending()?.amount) return '';
    const premium = Number(this.reported.premium) || this.record().premium();
    return premium ? rupees(premium) : '';
  });
  protected readonly facts = computed(() => {
    const { email, mobile } = this.record().product.customer(this.record().value());
    const { status, transactionNo } = this.reported;
    const facts: Fact[] = [
      ['Policy', this.quote()?.policyCode ?? ''],
      ['Quote', this.quoteId()],
      ['Transaction', transactionNo ?? ''],
      ['Status', isKnown(status) ? '' : (status ?? '')],
      ['Time', format(this.time, 'dd/MM/yyyy, HH:mm')],
      ['E-mail', maskEmail(email)],
      ['Mobile', maskTail(mobile)],
    ];
    return facts.filter(([, text]) => text);
  });
  protected readonly actions = computed(() => {
    const { consent } = this.settings();
    const possible: Record<EndAction, Action | false> = {
      download: {
        label: 'Download the policy',
        icon: 'download-simple',
        act: () => this.downloadPolicyDoc(),
      },
      check: !!this.asker()?.agentId && {
        label: 'Check again',
        act: () => this.getQuoteDetails(),
      },
      proposal: (!consent || this.isElsewhere() || !!consent.address(this.record().value())) && {
        label: 'Back to the proposal',
        act: () => this.navigateToSummary(),
      },
      newSale: !!this.pages.getPageModel('auth') && {
        label: 'Start a new sale',
        act: () => void this.router.navigateByUrl('/'),
      },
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
    const { consent, keepsStatus } = this.settings();
    if (isKept(this.reported)) this.pages.setPageModel('thankyouModel', this.reported);
    if (!keepsStatus) this.pages.setPageModel('status', this.reported.status);
    if (consent) this.sendWhatIsDue(consent);
    this.getQuoteDetails();
  }

  /** Asks the back end how far the quote has come. */
  private getQuoteDetails(): void {
    const quoteId = this.quoteId();
    if (!this.asker()?.agentId || !quoteId) return;
    this.messages.clear();
    this.checking.set(true);
    this.settings()
      .backEnd.searchPendingQuotes({
        authenticationData: this.asker(),
        quoteId,
        mobileNumber: '',
        status: '',
        pageNumber: 0,
      })
      .pipe(takeUntilDestroyed(this.screen))
      .subscribe((outcome) => {
        this.checking.set(false);
        if (outcome.ok) this.quote.set(outcome.value.rows.find((row) => row.quoteId === quoteId));
        else if (!isKnown(this.reported.status)) this.report(outcome);
      });
  }

  /** These requests must arrive: they go on when the screen closes. */
  private sendWhatIsDue(consent: ConsentSettings<R>): void {
    const record = this.record().value();
    const agreed = !!consent.address(record) && !!this.pages.getPageModel('sendProposalForm');
    if (agreed) this.pages.removeModel('sendProposalForm');
    const due = dutiesOf(consent, this.reported.status, agreed, record.documentUpload);
    if (due.proposal) this.submitSummaryDetails(consent);
    for (const upload of due.uploads) this.uploadDeclarations(upload);
  }

  private submitSummaryDetails(consent: ConsentSettings<R>): void {
    const record = this.record().value();
    this.settings()
      .backEnd.saveGProposerDetails({
        authenticationData: this.agent(),
        premium: this.record().premium(),
        quoteId: this.quoteId(),
        emailId: this.record().product.customer(record).email,
        isOTPVerified: 'Not',
        sendLinktoCustomer: 'NO',
        sendProposerForm: 'Yes',
        ...consent.proposal(record),
      })
      .subscribe((outcome) => {
        if (!outcome.ok) return this.report(outcome);
        if (consent.approved) this.uploadDeclarations(consent.approved);
      });
  }

  private uploadDeclarations(upload: Declarations): void {
    this.settings()
      .backEnd.uploadDocument({
        hasUploadFile: false,
        isDigitalUpload: true,
        declarations: 'Yes',
        quoteId: this.quoteId(),
        ...upload,
      })
      .subscribe((outcome) => this.report(outcome));
  }

  private report(outcome: Outcome<unknown>): void {
    if (!outcome.ok && !this.screen.destroyed) this.messages.show(...outcome.messages);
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
        if (outcome.ok) void this.files.open(outcome.value);
        this.report(outcome);
      });
  }

  private navigateToSummary(): void {
    forgetEnd(this.pages);
    const quoteid = this.isElsewhere() ? btoa(this.quoteId()) : null;
    void this.router.navigate([summaryOf(this.record().product)], { queryParams: { quoteid } });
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
