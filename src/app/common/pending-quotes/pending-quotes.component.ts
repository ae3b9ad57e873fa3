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
import { formatReplyDate } from '../fields/dates';
import { maskEmail, maskNumber } from '../fields/masks';
import { SelectComponent } from '../fields/select.component';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { validator } from '../fields/validators';
import { FilesService } from '../files/files.service';
import { Fact, FactsComponent } from '../look/facts.component';
import { IconComponent } from '../look/icon.component';
import { PagerComponent } from '../look/pager.component';
import { DIALOG_DESCRIPTION } from '../look/dialog-description';
import { PageComponent } from '../page/page.component';
import { STORE_FULL } from '../record/drafts';
import { thankYouScreen, clearSaleEnd } from '../product/sale-end';
import { RequestMessageComponent } from '../navigation/request-message.component';
import { RequestMessage, PageRequests } from '../navigation/page-requests';
import { lockWarning } from '../product/locked';
import { MessageService } from '../record/message.service';
import { SEND_LINK } from '../record/proposal-request';
import { ProofsService } from '../saved-quote/proofs.service';
import { forgetUnsaved } from '../saved-quote/quote-notes';
import { SALE_RULES, SaleRules } from '../saved-quote/sale-rules';
import { ModelDataService } from '../session/model-data.service';
import { SellerService } from '../session/seller.service';
import { findNearestPage, FoundPage, mayHaveMoreResults, withBothNumbers } from './find-quotes';
import { PendingQuotesSettings } from './pending-quotes-settings';
import {
  SearchCriteria,
  DOCUMENTS_STATUS,
  FoundRow,
  hasCriteria,
  emptyResultTexts,
  availableActions,
  progressInWords,
  toSearch,
  singleNumberSearches,
} from './pending-quotes.rules';
import { MissingForLink, priceForLink, resumeQuote } from './resume-quote';

const STATES = [
  { value: 'D', label: 'Draft' },
  { value: 'Q', label: 'Quote Created' },
  { value: 'B', label: 'Payment Made' },
];

/** Something has to be told first: whoever opens the quote is asked for it. */
interface IncompleteQuoteMessage extends RequestMessage {
  isAsked: true;
}

/** Finds a seller's quotes and policies again, and offers what can still be done with each. */
@Component({
  selector: 'ui-pending-quotes',
  imports: [
    RequestMessageComponent,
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
  private readonly pageModels = inject(ModelDataService);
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
      validator((number) => /^\d{10}$/.test(number), 'Enter a 10-digit mobile number'),
    ),
    quoteId: textControl(),
    policyNumber: textControl(),
    status: textControl(),
  });
  protected readonly hasPolicies = computed(
    () => this.settings().actions?.includes('policy') ?? true,
  );
  private readonly states = computed(() => this.settings().states ?? STATES);
  protected readonly statusOptions = computed(() => [
    { value: '', label: 'Any' },
    ...this.states(),
    ...(this.hasPolicies() ? [{ value: DOCUMENTS_STATUS, label: 'Documents' }] : []),
  ]);

  protected readonly search = signal<QuoteSearch>({ ...this.form.getRawValue(), pageNumber: 0 });
  protected readonly found = signal<FoundPage | undefined>(undefined);
  protected readonly hasDates = computed(
    () => !!this.found()?.rows.some((row) => 'quoteId' in row && row.quoteCreatedOn),
  );
  protected readonly countInWords = computed(() => {
    const { rows = [], total } = this.found() ?? {};
    const order = this.hasDates() && rows.length > 1 ? 'latest first' : '';
    if (total === undefined) return order ? 'Latest first' : 'Quotes found';
    const what = this.search().status === DOCUMENTS_STATUS ? 'result' : 'quote';
    return [`${total} ${what}${total === 1 ? '' : 's'}`, order].filter(Boolean).join(', ');
  });
  protected readonly mayHaveMoreResults = computed(() => mayHaveMoreResults(this.found()));
  protected readonly emptyResult = computed(() => {
    if (this.isVisitor) return ['No quote found', 'Check both numbers.'];
    return this.mayHaveMoreResults()
      ? ['No results on this page', 'There may be results on other pages.']
      : emptyResultTexts(this.search(), !this.isCustomer && !this.settings().findsAllSellers);
  });
  protected readonly requests = new PageRequests();

  protected readonly availableActions = availableActions;
  protected readonly progressInWords = progressInWords;
  protected readonly dayIn = formatReplyDate;
  protected readonly hasCriteria = hasCriteria;
  protected readonly singleNumberSearches = singleNumberSearches;
  protected readonly maskEmail = maskEmail;
  protected readonly maskTail = maskNumber;
  protected readonly lockedByLink = lockWarning;

  ngOnInit(): void {
    clearSaleEnd(this.pageModels); // else the next sale would end where the last one did
    if (this.isVisitor) return;
    const last = this.pageModels.getPageModel('foundIn');
    const search = last?.address === this.router.url ? last.search : this.search();
    this.form.patchValue(search);
    this.find(search);
  }

  protected stateOf({ state, status }: QuoteRow): string | undefined {
    return state || this.states().find(({ value }) => value === status)?.label;
  }

  protected searchQuotes(): void {
    if (this.requests.busy()) return;
    this.requests.clearMessages();
    this.found.set(undefined);
    if (this.form.invalid) return this.messages.showFormErrors(this.form);
    const search = toSearch(this.form.getRawValue(), this.search());
    const { status, mobileNumber, quoteId, policyNumber } = search;
    if (status === DOCUMENTS_STATUS && !(mobileNumber || quoteId || policyNumber)) {
      return this.messages.show('Enter a mobile, quote or policy number to find documents');
    }
    if (this.isVisitor && !(mobileNumber && quoteId)) {
      return this.messages.show('Enter the quote number and the mobile number');
    }
    this.form.patchValue(search);
    this.find(search, () => this.result()?.nativeElement.focus());
  }

  protected searchOnly(criteria: Partial<SearchCriteria> = {}): void {
    this.form.reset(criteria);
    this.searchQuotes();
  }

  protected pageChanged(page: number): void {
    const afterRender = () => {
      this.result()?.nativeElement.focus();
      this.result()?.nativeElement.scrollIntoView();
    };
    const direction = page > this.search().pageNumber ? 1 : -1;
    this.find({ ...this.search(), pageNumber: page - 1 }, afterRender, direction);
  }

  /** What was found before is gone at once: nothing of it can pass for an answer to this search. */
  private find(search: QuoteSearch, afterRender = () => {}, direction = 1): void {
    if (this.requests.busy()) return;
    this.search.set(search);
    this.found.set(undefined);
    const { backEnd, campaignCode } = this.settings();
    const request = { ...search, campaignCode, authenticationData: this.seller.auth() };
    this.requests.send(
      'Searching for quotes',
      findNearestPage(backEnd, request, direction),
      (page) => {
        this.search.set({ ...search, pageNumber: page.pageNumber });
        this.found.set(this.isVisitor ? withBothNumbers(page, search) : page);
        afterNextRender(afterRender, { injector: this.injector });
      },
    );
  }

  protected goToQuote(quote: QuoteRow): void {
    this.requests.send(
      'Opening the quote',
      resumeQuote(this.settings(), this.rules, quote, this.proofs),
      ({ record, screen }) => this.openScreen(record, screen),
      quote,
    );
  }

  /** The quote can't be changed any more once the customer has the link. */
  protected askForLink(quote: QuoteRow): void {
    this.dialogs
      .open(this.linkQuestion(), { ...DIALOG_DESCRIPTION, data: quote })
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
      ['Mobile', maskNumber(proposerMobileNo)],
      ['E-mail', maskEmail(proposerEmailId)],
    ];
  }

  private sendLinkToCustomer(quote: QuoteRow): void {
    const { backEnd, product, enterSentQuote, sendLink } = this.settings();
    const { quoteId, proposerName: name, proposerEmailId: email = '' } = quote;
    const send = (premium: number) => {
      const link: GProposal = {
        authenticationData: this.seller.auth(),
        premium,
        quoteId,
        emailId: email,
        isOTPVerified: 'Not',
        ...SEND_LINK,
      };
      return sendLink?.(link) ?? backEnd.saveGProposerDetails(link);
    };
    const request = priceForLink(this.settings(), this.rules, quoteId).pipe(
      switchMap((found): Observable<Outcome<string | MissingForLink>> => {
        if (!found.ok) return of(found);
        return typeof found.value === 'object' ? of(accepted(found.value)) : send(found.value);
      }),
    );
    const showResult = (sent: string | MissingForLink): IncompleteQuoteMessage | void => {
      if (typeof sent === 'object') return { text: sent.missing, isRefused: true, isAsked: true };
      const record = product.newRecord();
      record.sendLinkToCustomer = 'Yes';
      enterSentQuote(record, { quoteId, name, email });
      this.openScreen(record, thankYouScreen('sendLinkFromSearchScreen'));
    };
    this.requests.send('Sending the link', request, showResult, quote);
  }

  protected openProposal(quote: QuoteRow): void {
    const request = this.requestProposal(quote, 'download');
    this.requests.send('Getting the proposal', request, (pdf) => this.openPdf(pdf), quote);
  }

  protected mailProposal(quote: QuoteRow): void {
    const text = `We asked the insurer to e-mail the proposal to ${maskEmail(quote.proposerEmailId)}`;
    const request = this.requestProposal(quote, 'email');
    this.requests.send('Sending the proposal', request, () => ({ text }), quote);
  }

  protected openPolicy(found: FoundRow): void {
    const { policyCode = '', expiryDate = '' } = found;
    const request = this.policies.downloadPolicyDoc({ policyCode, expiryDate });
    this.requests.send('Getting the policy', request, (pdf) => this.openPdf(pdf), found);
  }

  protected mailPolicy(found: FoundRow): void {
    const { policyCode = '', expiryDate = '' } = found;
    const request = this.policies.sendPolicyDocToMail({ policyCode, expiryDate });
    const address = 'quoteId' in found && maskEmail(found.proposerEmailId);
    const policy = `Policy ${policyCode}${address ? ` (${address})` : ''}`;
    const toMessage = (answer: string) => ({ text: `${policy}: ${answer}` });
    this.requests.send('Sending the policy', request, toMessage, found);
  }

  private requestProposal(
    { quoteId }: QuoteRow,
    method: 'download' | 'email',
  ): Observable<Outcome<string>> {
    return this.settings().backEnd.getProposaldata({
      authenticationData: this.seller.auth(),
      quoteId,
      mobileNumber: '',
      download: method === 'download' ? 'Yes' : '',
      email: method === 'email' ? 'Yes' : '',
      status: '',
    });
  }

  private openScreen(record: R, screen: string): void {
    const { product } = this.settings();
    if (!this.pageModels.setRecord(product, record)) return this.messages.show(STORE_FULL);
    forgetUnsaved(this.pageModels, product.quoteId(record));
    const found = { address: this.router.url, search: this.search() };
    if (!this.isVisitor) this.pageModels.setPageModel('foundIn', found); // nothing for the next one
    void this.router.navigateByUrl(`${product.root}/${screen}`);
  }

  private openPdf(pdf: string): RequestMessage | void {
    if (!pdf) return { text: 'There is no document yet', isRefused: true };
    void this.files.open(pdf);
  }
}
