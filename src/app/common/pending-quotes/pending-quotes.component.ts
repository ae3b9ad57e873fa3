import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  OnInit,
  signal,
  TemplateRef,
  viewChild,
} from '@angular/core';
import { FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatDialog, MatDialogModule } from '@angular/material/dialog';
import { MatMenuModule } from '@angular/material/menu';
import { Router, RouterLink } from '@angular/router';
import { Observable, of, switchMap } from 'rxjs';
import { accepted, Outcome } from '../backend/outcome';
import { PolicyServicesClient } from '../backend/policy-services-client';
import { GProposal, QuoteFlags, QuoteRow, QuoteSearch } from '../common.model';
import { dayIn } from '../fields/dates';
import { maskEmail, maskTail } from '../fields/masks';
import { SelectComponent } from '../fields/select.component';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { rule } from '../fields/validators';
import { FilesService } from '../files/files.service';
import { Fact, FactsComponent } from '../look/facts.component';
import { IconComponent } from '../look/icon.component';
import { PagerComponent } from '../look/pager.component';
import { READ_OUT } from '../look/read-out';
import { PageComponent } from '../page/page.component';
import { STORE_FULL } from '../record/drafts';
import { endScreen, forgetEnd } from '../record/ended-sale';
import { ErrandAnswerComponent } from '../record/errand-answer.component';
import { ErrandResult, Errands } from '../record/errands';
import { lockedByLink } from '../record/locked';
import { MessageService } from '../record/message.service';
import { BY_LINK } from '../record/proposal-request';
import { ProofsService } from '../record/proofs.service';
import { forgetUnsaved } from '../record/quote-notes';
import { SALE_RULES, SaleRules } from '../record/sale-rules';
import { ModelDataService } from '../session/model-data.service';
import { SellerService } from '../session/seller.service';
import { findNearest, FoundPage, mayBeElsewhere, withBothNumbers } from './find-quotes';
import { PendingQuotesSettings } from './pending-quotes-settings';
import {
  Criteria,
  DOCUMENTS,
  Found,
  isFiltered,
  nothingFound,
  offersOf,
  progressOf,
  searchFor,
  singleNumbers,
} from './pending-quotes.rules';
import { Missing, priceForLink, resumeQuote } from './resume-quote';

const STATES = [
  { value: 'D', label: 'Draft' },
  { value: 'Q', label: 'Quote Created' },
  { value: 'B', label: 'Payment Made' },
];

/** Something has to be told first: whoever opens the quote is asked for it. */
interface FirstToTell extends ErrandResult {
  isAsked: true;
}

/** Finds a seller's quotes and policies again, and offers what can still be done with each. */
@Component({
  selector: 'ui-pending-quotes',
  imports: [
    ErrandAnswerComponent,
    FactsComponent,
    IconComponent,
    MatButton,
    MatDialogModule,
    MatIconButton,
    MatMenuModule,
    PageComponent,
    PagerComponent,
    ReactiveFormsModule,
    RouterLink,
    SelectComponent,
    TextComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './pending-quotes.component.html',
  styleUrl: './pending-quotes.component.css',
})
export class PendingQuotesComponent<R extends QuoteFlags> implements OnInit {
  readonly settings = input.required<PendingQuotesSettings<R>>();

  private readonly policies = inject(PolicyServicesClient);
  private readonly files = inject(FilesService);
  private readonly seller = inject(SellerService);
  private readonly pages = inject(ModelDataService);
  private readonly proofs = inject(ProofsService);
  private readonly rules = inject<SaleRules<R>>(SALE_RULES);
  private readonly messages = inject(MessageService);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);
  private readonly dialogs = inject(MatDialog);
  private readonly linkQuestion =
    viewChild.required<TemplateRef<{ $implicit: QuoteRow }>>('linkQuestion');
  protected readonly isCustomer = this.seller.isCustomer();
  /** They know the two numbers of their quote, and find no other. */
  protected readonly isVisitor = !!this.seller.visitor();
  private readonly result = viewChild<ElementRef<HTMLElement>>('result');

  protected readonly form = new FormGroup({
    mobileNumber: textControl(
      rule((number) => /^\d{10}$/.test(number), 'Enter a 10-digit mobile number'),
    ),
    quoteId: textControl(),
    policyNumber: textControl(),
    status: textControl(),
  });
  protected readonly hasPolicies = computed(
    () => this.settings().offers?.includes('policy') ?? true,
  );
  private readonly states = computed(() => this.settings().states ?? STATES);
  protected readonly choices = computed(() => [
    { value: '', label: 'Any' },
    ...this.states(),
    ...(this.hasPolicies() ? [{ value: DOCUMENTS, label: 'Documents' }] : []),
  ]);

  protected readonly search = signal<QuoteSearch>({ ...this.form.getRawValue(), pageNumber: 0 });
  protected readonly found = signal<FoundPage | undefined>(undefined);
  protected readonly hasDates = computed(
    () => !!this.found()?.rows.some((row) => 'quoteId' in row && row.quoteCreatedOn),
  );
  protected readonly count = computed(() => {
    const { rows = [], total } = this.found() ?? {};
    const order = this.hasDates() && rows.length > 1 ? 'latest first' : '';
    if (total === undefined) return order ? 'Latest first' : 'Quotes found';
    const what = this.search().status === DOCUMENTS ? 'result' : 'quote';
    return [`${total} ${what}${total === 1 ? '' : 's'}`, order].filter(Boolean).join(', ');
  });
  protected readonly mayFollow = computed(() => mayBeElsewhere(this.found()));
  protected readonly nothing = computed(() => {
    if (this.isVisitor) return ['No quote found', 'Check both numbers.'];
    return this.mayFollow()
      ? ['No results on this page', 'There may be results on other pages.']
      : nothingFound(this.search(), !this.isCustomer && !this.settings().isShared);
  });
  protected readonly errands = new Errands();

  protected readonly offersOf = offersOf;
  protected readonly progressOf = progressOf;
  protected readonly dayIn = dayIn;
  protected readonly isFiltered = isFiltered;
  protected readonly singleNumbers = singleNumbers;
  protected readonly maskEmail = maskEmail;
  protected readonly maskTail = maskTail;
  protected readonly lockedByLink = lockedByLink;

  ngOnInit(): void {
    forgetEnd(this.pages); // else the next sale would end where the last one did
    if (this.isVisitor) return;
    const last = this.pages.getPageModel('foundIn');
    const search = last?.address === this.router.url ? last.search : this.search();
    this.form.patchValue(search);
    this.find(search);
  }

  protected stateOf({ state, status }: QuoteRow): string | undefined {
    return state || this.states().find(({ value }) => value === status)?.label;
  }

  protected searchQuotes(): void {
    if (this.errands.busy()) return;
    this.errands.forget();
    this.found.set(undefined);
    if (this.form.invalid) return this.messages.refuse(this.form);
    const search = searchFor(this.form.getRawValue(), this.search());
    const { status, mobileNumber, quoteId, policyNumber } = search;
    if (status === DOCUMENTS && !(mobileNumber || quoteId || policyNumber)) {
      return this.messages.show('Enter a mobile, quote or policy number to find documents');
    }
    if (this.isVisitor && !(mobileNumber && quoteId)) {
      return this.messages.show('Enter the quote number and the mobile number');
    }
    this.form.patchValue(search);
    this.find(search, () => this.result()?.nativeElement.focus());
  }

  protected searchOnly(criteria: Partial<Criteria> = {}): void {
    this.form.reset(criteria);
    this.searchQuotes();
  }

  protected pageChanged(page: number): void {
    const shown = () => {
      this.result()?.nativeElement.focus();
      this.result()?.nativeElement.scrollIntoView();
    };
    const way = page > this.search().pageNumber ? 1 : -1;
    this.find({ ...this.search(), pageNumber: page - 1 }, shown, way);
  }

  /** What was found before is gone at once: nothing of it can pass for an answer to this search. */
  private find(search: QuoteSearch, shown = () => {}, way = 1): void {
    if (this.errands.busy()) return;
    this.search.set(search);
    this.found.set(undefined);
    const { backEnd, campaignCode } = this.settings();
    const asked = { ...search, campaignCode, authenticationData: this.seller.auth() };
    this.errands.run('Looking for quotes', findNearest(backEnd, asked, way), (page) => {
      this.search.set({ ...search, pageNumber: page.pageNumber });
      this.found.set(this.isVisitor ? withBothNumbers(page, search) : page);
      afterNextRender(shown, { injector: this.injector });
    });
  }

  protected goToQuote(quote: QuoteRow): void {
    this.errands.run(
      'Opening the quote',
      resumeQuote(this.settings(), this.rules, quote, this.proofs),
      ({ record, screen }) => this.leave(record, screen),
      quote,
    );
  }

  /** The quote can't be changed any more once the customer has the link. */
  protected askForLink(quote: QuoteRow): void {
    this.dialogs
      .open(this.linkQuestion(), { ...READ_OUT, data: quote })
      .afterClosed()
      .subscribe((isSure) => isSure && this.sendLinkToCustomer(quote));
  }

  protected linkTitle({ proposerName }: QuoteRow): string {
    return this.isCustomer
      ? 'Send yourself the link?'
      : `Send the link to ${proposerName || 'the customer'}?`;
  }

  protected recipientOf({ proposerMobileNo, proposerEmailId }: QuoteRow): Fact[] {
    return [
      ['Mobile', maskTail(proposerMobileNo)],
      ['E-mail', maskEmail(proposerEmailId)],
    ];
  }

  private sendLinkToCustomer(quote: QuoteRow): void {
    const { backEnd, product, address, sendLink } = this.settings();
    const { quoteId, proposerName: name, proposerEmailId: email = '' } = quote;
    const send = (premium: number) => {
      const link: GProposal = {
        authenticationData: this.seller.auth(),
        premium,
        quoteId,
        emailId: email,
        isOTPVerified: 'Not',
        ...BY_LINK,
      };
      return sendLink?.(link) ?? backEnd.saveGProposerDetails(link);
    };
    const request = priceForLink(this.settings(), this.rules, quoteId).pipe(
      switchMap((found): Observable<Outcome<string | Missing>> => {
        if (!found.ok) return of(found);
        return typeof found.value === 'object' ? of(accepted(found.value)) : send(found.value);
      }),
    );
    const goOn = (sent: string | Missing): FirstToTell | void => {
      if (typeof sent === 'object') return { text: sent.missing, isRefused: true, isAsked: true };
      const record = product.newRecord();
      record.sendLinkToCustomer = 'Yes';
      address(record, { quoteId, name, email });
      this.leave(record, endScreen('sendLinkFromSearchScreen'));
    };
    this.errands.run('Sending the link', request, goOn, quote);
  }

  protected openProposal(quote: QuoteRow): void {
    const request = this.proposal(quote, 'download');
    this.errands.run('Getting the proposal', request, (pdf) => this.show(pdf), quote);
  }

  protected mailProposal(quote: QuoteRow): void {
    const text = `We asked the insurer to e-mail the proposal to ${maskEmail(quote.proposerEmailId)}`;
    const request = this.proposal(quote, 'email');
    this.errands.run('Sending the proposal', request, () => ({ text }), quote);
  }

  protected openPolicy(found: Found): void {
    const { policyCode = '', expiryDate = '' } = found;
    const request = this.policies.downloadPolicyDoc({ policyCode, expiryDate });
    this.errands.run('Getting the policy', request, (pdf) => this.show(pdf), found);
  }

  protected mailPolicy(found: Found): void {
    const { policyCode = '', expiryDate = '' } = found;
    const request = this.policies.sendPolicyDocToMail({ policyCode, expiryDate });
    const address = 'quoteId' in found && maskEmail(found.proposerEmailId);
    const policy = `Policy ${policyCode}${address ? ` (${address})` : ''}`;
    const tell = (answer: string) => ({ text: `${policy}: ${answer}` });
    this.errands.run('Sending the policy', request, tell, found);
  }

  private proposal({ quoteId }: QuoteRow, way: 'download' | 'email'): Observable<Outcome<string>> {
    return this.settings().backEnd.getProposaldata({
      authenticationData: this.seller.auth(),
      quoteId,
      mobileNumber: '',
      download: way === 'download' ? 'Yes' : '',
      email: way === 'email' ? 'Yes' : '',
      status: '',
    });
  }

  private leave(record: R, screen: string): void {
    const { product } = this.settings();
    if (!this.pages.setRecord(product, record)) return this.messages.show(STORE_FULL);
    forgetUnsaved(this.pages, product.quoteId(record));
    const found = { address: this.router.url, search: this.search() };
    if (!this.isVisitor) this.pages.setPageModel('foundIn', found); // nothing for the next one
    void this.router.navigateByUrl(`${product.root}/${screen}`);
  }

  private show(pdf: string): ErrandResult | void {
    if (!pdf) return { text: 'There is no document yet', isRefused: true };
    void this.files.open(pdf);
  }
}
