/*
 * Lets a user search saved quotes and policies page by page and act on the rows found. The first
 * load, the form and the pager end in `loadResultPage`, which records the search in
 * `currentSearch`, asks the back end and puts the answer in `resultPage`; the texts around the
 * list are computed from these two signals. Row actions share one `PageRequests` instance with the
 * searches. Opening a quote and sending a link both finish in `storeQuoteAndOpenScreen`, which
 * stores a record before it navigates. Partner sessions take a narrower path: no initial list, two
 * mandatory numbers and a filter on the reply.
 */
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
import { acceptedOutcome, Outcome } from '../backend/outcome';
import { PolicyServicesClient } from '../backend/policy-services-client';
import { GProposal, QuoteFlags, QuoteRow, QuoteSearch } from '../common.model';
import { formatDateFromReply } from '../fields/dates';
import { maskEmail, maskNumber } from '../fields/masks';
import { SelectComponent } from '../fields/select.component';
import { textControl } from '../fields/text-control';
import { TextComponent } from '../fields/text.component';
import { createValidator } from '../fields/validators';
import { FilesService } from '../files/files.service';
import { Fact, FactsComponent } from '../look/facts.component';
import { IconComponent } from '../look/icon.component';
import { PagerComponent } from '../look/pager.component';
import { DIALOG_ARIA_OPTIONS } from '../look/dialog-description';
import { PageComponent } from '../page/page.component';
import { STORAGE_FULL_MESSAGE } from '../record/drafts';
import { getThankYouPath, clearThankYouPageState } from '../product/sale-end';
import { RequestMessageComponent } from '../navigation/request-message.component';
import { RequestMessage, PageRequests } from '../navigation/page-requests';
import { getPlanLockWarning } from '../product/locked';
import { MessageService } from '../record/message.service';
import { SEND_LINK_FIELDS } from '../record/proposal-request';
import { ProofsService } from '../saved-quote/proofs.service';
import { markAllQuotesAsUnchanged } from '../saved-quote/local-quote-state';
import { SALE_RULES, SaleRules } from '../saved-quote/sale-rules';
import { ModelDataService } from '../session/model-data.service';
import { SellerService } from '../session/seller.service';
import {
  findNearestPageWithResults,
  SearchResultPage,
  otherPagesMayHaveResults,
  filterByQuoteIdAndMobile,
} from './find-quotes';
import { PendingQuotesSettings } from './pending-quotes-settings';
import {
  SearchCriteria,
  DOCUMENTS_STATUS,
  SearchResultRow,
  hasSearchCriteria,
  getEmptyResultTexts,
  listAvailableActions,
  getQuoteProgressText,
  createQuoteSearch,
  suggestSimplerSearches,
} from './pending-quotes.rules';
import {
  IncompleteQuote,
  loadPremiumOrIncompleteQuote,
  loadQuoteAndNextScreen,
} from './resume-quote';

/**
 * Serves two purposes: the choices in the search form, and the labels that `getStatusText` falls
 * back on when a row has a status code but no text of its own.
 */
const DEFAULT_STATUSES = [
  { value: 'D', label: 'Draft' },
  { value: 'Q', label: 'Quote Created' },
  { value: 'B', label: 'Payment Made' },
];

/** Message that says what is missing before the customer can get a link. It has a button that opens the quote. */
interface IncompleteQuoteMessage extends RequestMessage {
  needsCompletion: true;
}

/** Page where users find quotes and policies. They can open a quote, send the customer a link, or get documents. */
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
  /**
   * A required input can't be read until Angular has bound it, so the fields below read it inside
   * `computed` and the other code reads it in methods, not in field initializers.
   */
  readonly pendingQuotesSettings = input.required<PendingQuotesSettings<R>>();

  private readonly policyServicesClient = inject(PolicyServicesClient);
  private readonly filesService = inject(FilesService);
  private readonly sellerService = inject(SellerService);
  private readonly pageModels = inject(ModelDataService);
  private readonly proofsService = inject(ProofsService);
  private readonly saleRules = inject<SaleRules<R>>(SALE_RULES);
  private readonly messageService = inject(MessageService);
  private readonly router = inject(Router);
  /**
   * Needed for `afterNextRender` in `loadResultPage`, which is called from a request callback and
   * so outside an injection context.
   */
  private readonly injector = inject(Injector);
  private readonly matDialog = inject(MatDialog);
  private readonly linkDialogTemplate =
    viewChild.required<TemplateRef<{ $implicit: QuoteRow }>>('linkQuestion');
  protected readonly isCustomer = this.sellerService.isCustomer();
  /**
   * Whether the user comes from a partner. Such users share an agent code. To find a quote, they have to enter both its
   * number and the customer's mobile number.
   */
  protected readonly hasPartnerSession = !!this.sellerService.getPartnerSession();
  /**
   * Optional, because the element can be absent from the view. Callers therefore use `?.` and read
   * the signal only after rendering.
   */
  private readonly resultElement = viewChild<ElementRef<HTMLElement>>('result');

  /**
   * The control names equal the keys of `SearchCriteria`. That lets the raw value be spread into a
   * search, and lets `patchValue` take a whole search back: it ignores `pageNumber`, which has no
   * control. The mobile pattern is anchored at both ends, so "98220 14321" with its space fails.
   */
  protected readonly searchForm = new FormGroup({
    mobileNumber: textControl(
      createValidator((number) => /^\d{10}$/.test(number), 'Enter a 10-digit mobile number'),
    ),
    quoteId: textControl(),
    policyNumber: textControl(),
    status: textControl(),
  });
  /**
   * Without `allowedActions` policies can be found. With a list, even an empty one, 'policy' has
   * to be in it.
   */
  protected readonly canFindPolicies = computed(
    () => this.pendingQuotesSettings().allowedActions?.includes('policy') ?? true,
  );
  private readonly quoteStatuses = computed(
    () => this.pendingQuotesSettings().quoteStatuses ?? DEFAULT_STATUSES,
  );
  /**
   * "Documents" is appended here and not kept among the quote statuses, so that it also follows a
   * product's own `quoteStatuses`, and disappears where policies aren't offered.
   */
  protected readonly statusOptions = computed(() => [
    { value: '', label: 'Any' },
    ...this.quoteStatuses(),
    ...(this.canFindPolicies() ? [{ value: DOCUMENTS_STATUS, label: 'Documents' }] : []),
  ]);

  /**
   * The search that the shown results belong to, not what is being typed. `pageNumber` counts from
   * 0, while the pager counts from 1.
   */
  protected readonly currentSearch = signal<QuoteSearch>({
    ...this.searchForm.getRawValue(),
    pageNumber: 0,
  });
  /**
   * `undefined` means that no results have been loaded for the current search; a search that found
   * nothing gives a page with empty `rows` instead.
   */
  protected readonly resultPage = signal<SearchResultPage | undefined>(undefined);
  protected readonly hasCreationDates = computed(
    () => !!this.resultPage()?.rows.some((row) => 'quoteId' in row && row.quoteCreatedOn),
  );
  /**
   * With a total of 34 and several dated rows this gives "34 quotes, latest first"; with a total
   * of 1, "1 quote". If the back end reports no total, the text has no number. The comparison with
   * `undefined` keeps a total of 0 as "0 quotes".
   */
  protected readonly resultCountText = computed(() => {
    const { rows = [], total } = this.resultPage() ?? {};
    const orderText = this.hasCreationDates() && rows.length > 1 ? 'latest first' : '';
    if (total === undefined) return orderText ? 'Latest first' : 'Quotes found';
    const noun = this.currentSearch().status === DOCUMENTS_STATUS ? 'result' : 'quote';
    return [`${total} ${noun}${total === 1 ? '' : 's'}`, orderText].filter(Boolean).join(', ');
  });
  protected readonly otherPagesMayHaveResults = computed(() =>
    otherPagesMayHaveResults(this.resultPage()),
  );
  /**
   * The order of the checks matters. Partner users get their own advice whatever the paging says,
   * and the texts about entries apply only once other pages are ruled out. The hint about own
   * quotes is left out for customers and where sellers can see each other's quotes.
   */
  protected readonly emptyResultTexts = computed(() => {
    if (this.hasPartnerSession) return ['No quote found', 'Check both numbers.'];
    return this.otherPagesMayHaveResults()
      ? ['No results on this page', 'There may be results on other pages.']
      : getEmptyResultTexts(
          this.currentSearch(),
          !this.isCustomer && !this.pendingQuotesSettings().showsOtherSellersQuotes,
        );
  });
  /**
   * Shared by searches and row actions, so while `busyText()` is not empty because of either, no
   * new search starts.
   */
  protected readonly pageRequests = new PageRequests();

  /**
   * Templates can reach only members of the component, so the imported functions are exposed as
   * fields.
   */
  protected readonly listRowActions = listAvailableActions;
  protected readonly getProgressText = getQuoteProgressText;
  protected readonly formatDateFromReply = formatDateFromReply;
  protected readonly hasCriteria = hasSearchCriteria;
  protected readonly suggestSimplerSearches = suggestSimplerSearches;
  protected readonly maskEmail = maskEmail;
  protected readonly maskNumber = maskNumber;
  protected readonly getPlanLockWarning = getPlanLockWarning;

  ngOnInit(): void {
    clearThankYouPageState(this.pageModels); // otherwise the next sale would return to the last one's thank-you page
    // Leaves the form blank and loads nothing, since a partner user has to enter both numbers
    // first.
    if (this.hasPartnerSession) return;
    const lastSearch = this.pageModels.getPageModel('foundIn');
    // The stored search is reused only at the address where it was made. Another address, such as
    // another product's list, starts with the blank search.
    const search =
      lastSearch?.address === this.router.url ? lastSearch.search : this.currentSearch();
    this.searchForm.patchValue(search);
    this.loadResultPage(search);
  }

  /**
   * The row's own text wins. An empty `state` falls through to the label: with the default
   * statuses, 'Q' gives "Quote Created". An unknown code gives `undefined`.
   */
  protected getStatusText({ state, status }: QuoteRow): string | undefined {
    return state || this.quoteStatuses().find(({ value }) => value === status)?.label;
  }

  protected searchQuotes(): void {
    // Has to come before the results are cleared. `loadResultPage` also returns while a request
    // runs, and the list would then stay empty with nothing loading.
    if (this.pageRequests.busyText()) return;
    this.pageRequests.clearPageAndItemMessages();
    // Cleared before validation, so that old rows don't stay beside entries that were rejected.
    this.resultPage.set(undefined);
    if (this.searchForm.invalid) return this.messageService.showFormErrors(this.searchForm);
    // The last search is passed for its page number: a blank form submitted on the third page
    // loads the third page again, while any criterion leads back to the first.
    const search = createQuoteSearch(this.searchForm.getRawValue(), this.currentSearch());
    const { status, mobileNumber, quoteId, policyNumber } = search;
    // `createQuoteSearch` has already reduced a search for documents to one number, so this checks
    // that one is left.
    if (status === DOCUMENTS_STATUS && !(mobileNumber || quoteId || policyNumber)) {
      return this.messageService.show('Enter a mobile, quote or policy number to find documents');
    }
    if (this.hasPartnerSession && !(mobileNumber && quoteId)) {
      return this.messageService.show('Enter the quote number and the mobile number');
    }
    // Shows what was really searched: " dvz-1 " becomes "DVZ-1", and numbers that a search for
    // documents doesn't use vanish from the form.
    this.searchForm.patchValue(search);
    this.loadResultPage(search, () => this.resultElement()?.nativeElement.focus());
  }

  protected replaceCriteriaAndSearch(criteria: Partial<SearchCriteria> = {}): void {
    // Unlike `patchValue`, `reset` also resets the fields that `criteria` doesn't name. A mobile
    // number left from the previous search therefore can't narrow a suggested search for one quote
    // number.
    this.searchForm.reset(criteria);
    this.searchQuotes();
  }

  protected pageChanged(page: number): void {
    // Reads the element when called, not when the page is turned, because the result area may have
    // been rendered anew by then.
    const focusAndScrollToResults = () => {
      this.resultElement()?.nativeElement.focus();
      this.resultElement()?.nativeElement.scrollIntoView();
    };
    // `page` counts from 1 and the stored number from 0. On the third page (stored as 2), the
    // pager's 4 gives 1 and its 2 gives -1. The direction decides which way empty pages are
    // skipped.
    const direction = page > this.currentSearch().pageNumber ? 1 : -1;
    this.loadResultPage(
      { ...this.currentSearch(), pageNumber: page - 1 },
      focusAndScrollToResults,
      direction,
    );
  }

  /**
   * Loads a page of results. Removes the previous results at once, so that they aren't taken for results of the new
   * search.
   */
  private loadResultPage(search: QuoteSearch, afterRender = () => {}, direction = 1): void {
    // Repeated here because `pageChanged` and `ngOnInit` call this method without checking.
    if (this.pageRequests.busyText()) return;
    this.currentSearch.set(search);
    this.resultPage.set(undefined);
    const { backEnd, campaignCode } = this.pendingQuotesSettings();
    // Built separately from `currentSearch`, which is later stored as the search to restore. The
    // authentication data thus stays out of that stored search.
    const request = {
      ...search,
      campaignCode,
      authenticationData: this.sellerService.getAuthData(),
    };
    this.pageRequests.sendRequest(
      'Searching for quotes',
      findNearestPageWithResults(backEnd, request, direction),
      (page) => {
        // The page that was found can differ from the one requested, because empty pages are
        // skipped. If page 1 was requested and page 3 is the first with rows, 3 has to be stored,
        // or the pager would count from the wrong place.
        this.currentSearch.set({ ...search, pageNumber: page.pageNumber });
        // For partner users the filter runs before the signal is set, so the template doesn't get
        // the unfiltered rows.
        this.resultPage.set(this.hasPartnerSession ? filterByQuoteIdAndMobile(page, search) : page);
        // The rows appear only with the next rendering, so focusing at once could miss the result
        // element.
        afterNextRender(afterRender, { injector: this.injector });
      },
    );
  }

  /**
   * Hands over the row as well as its number, because the row can say that the quote is paid when
   * the saved quote doesn't.
   */
  protected goToQuote(quote: QuoteRow): void {
    this.pageRequests.sendRequest(
      'Opening the quote',
      loadQuoteAndNextScreen(
        this.pendingQuotesSettings(),
        this.saleRules,
        quote,
        this.proofsService,
      ),
      ({ record, screen }) => this.storeQuoteAndOpenScreen(record, screen),
      quote,
    );
  }

  /** Asks for confirmation before the link is sent, because the plan of most products can't be changed after that. */
  protected confirmAndSendLink(quote: QuoteRow): void {
    // Closing the dialog with Escape or a click beside it gives `undefined`, which counts as a
    // refusal.
    this.matDialog
      .open(this.linkDialogTemplate(), { ...DIALOG_ARIA_OPTIONS, data: quote })
      .afterClosed()
      .subscribe((isConfirmed) => isConfirmed && this.sendLinkToCustomer(quote));
  }

  protected getLinkDialogTitle({ proposerName }: QuoteRow): string {
    return this.isCustomer
      ? 'Send yourself the link?'
      : `Send the link to ${proposerName || 'the customer'}?`;
  }

  protected createRecipientFacts({ proposerMobileNo, proposerEmailId }: QuoteRow): Fact[] {
    return [
      ['Mobile', maskNumber(proposerMobileNo)],
      ['E-mail', maskEmail(proposerEmailId)],
    ];
  }

  /**
   * Works in two stages: load the premium, then request the link with it. A failure in the first
   * stage or an incomplete quote ends the chain before anything is sent.
   */
  private sendLinkToCustomer(quote: QuoteRow): void {
    // `applySentQuote` and `sendLink` are called as plain functions after this, so a product's
    // implementation can't rely on `this` being the settings object.
    const { backEnd, product, applySentQuote, sendLink } = this.pendingQuotesSettings();
    const { quoteId, proposerName: name, proposerEmailId: email = '' } = quote;
    const requestLink = (premium: number) => {
      const linkRequest: GProposal = {
        authenticationData: this.sellerService.getAuthData(),
        premium,
        quoteId,
        emailId: email,
        isOTPVerified: 'Not',
        ...SEND_LINK_FIELDS,
      };
      return sendLink?.(linkRequest) ?? backEnd.saveGProposerDetails(linkRequest);
    };
    const request = loadPremiumOrIncompleteQuote(
      this.pendingQuotesSettings(),
      this.saleRules,
      quoteId,
    ).pipe(
      switchMap((priceOutcome): Observable<Outcome<string | IncompleteQuote>> => {
        // Passed on unchanged, so that `sendRequest` receives the original refusal.
        if (!priceOutcome.ok) return of(priceOutcome);
        // A number is the premium; an object describes an incomplete quote. The latter is wrapped
        // as accepted so that it reaches `showProblemOrThankYouPage`, which makes the message with
        // the button from it.
        return typeof priceOutcome.value === 'object'
          ? of(acceptedOutcome(priceOutcome.value))
          : requestLink(priceOutcome.value);
      }),
    );
    const showProblemOrThankYouPage = (
      result: string | IncompleteQuote,
    ): IncompleteQuoteMessage | void => {
      if (typeof result === 'object')
        return { text: result.missingText, isRefused: true, needsCompletion: true };
      // Starts from an empty record, not from the saved quote. The thank-you page gets the link
      // flag and whatever `applySentQuote` writes.
      const record = product.newRecord();
      record.sendLinkToCustomer = 'Yes';
      applySentQuote(record, { quoteId, name, email });
      this.storeQuoteAndOpenScreen(record, getThankYouPath('sendLinkFromSearchScreen'));
    };
    this.pageRequests.sendRequest('Sending the link', request, showProblemOrThankYouPage, quote);
  }

  protected openProposal(quote: QuoteRow): void {
    const request = this.requestProposal(quote, 'download');
    this.pageRequests.sendRequest(
      'Getting the proposal',
      request,
      (pdf) => this.openPdfOrGetMessage(pdf),
      quote,
    );
  }

  /**
   * The reply isn't shown. The message is composed from the row, with the address masked.
   */
  protected mailProposal(quote: QuoteRow): void {
    const text = `We asked the insurer to e-mail the proposal to ${maskEmail(quote.proposerEmailId)}`;
    const request = this.requestProposal(quote, 'email');
    this.pageRequests.sendRequest('Sending the proposal', request, () => ({ text }), quote);
  }

  /**
   * Accepts a quote or a bare policy; both can carry the two fields that the request needs.
   */
  protected openPolicy(row: SearchResultRow): void {
    const { policyCode = '', expiryDate = '' } = row;
    const request = this.policyServicesClient.downloadPolicyDoc({ policyCode, expiryDate });
    this.pageRequests.sendRequest(
      'Getting the policy',
      request,
      (pdf) => this.openPdfOrGetMessage(pdf),
      row,
    );
  }

  protected mailPolicy(row: SearchResultRow): void {
    const { policyCode = '', expiryDate = '' } = row;
    const request = this.policyServicesClient.sendPolicyDocToMail({ policyCode, expiryDate });
    // A policy found by its number has no e-mail address, so this is `false` and the brackets are
    // dropped: "Policy PDVZ1: " and then the reply.
    const maskedEmail = 'quoteId' in row && maskEmail(row.proposerEmailId);
    const policyText = `Policy ${policyCode}${maskedEmail ? ` (${maskedEmail})` : ''}`;
    const toMessage = (reply: string) => ({ text: `${policyText}: ${reply}` });
    this.pageRequests.sendRequest('Sending the policy', request, toMessage, row);
  }

  /**
   * One back-end call serves both purposes. 'Yes' in `download` or `email` selects one, and the
   * other is sent as an empty string.
   */
  private requestProposal(
    { quoteId }: QuoteRow,
    method: 'download' | 'email',
  ): Observable<Outcome<string>> {
    return this.pendingQuotesSettings().backEnd.getProposaldata({
      authenticationData: this.sellerService.getAuthData(),
      quoteId,
      mobileNumber: '',
      download: method === 'download' ? 'Yes' : '',
      email: method === 'email' ? 'Yes' : '',
      status: '',
    });
  }

  private storeQuoteAndOpenScreen(record: R, screen: string): void {
    const { product } = this.pendingQuotesSettings();
    // Navigation stops if the record couldn't be stored, because the next screen would open
    // without it.
    if (!this.pageModels.setRecord(product, record))
      return this.messageService.show(STORAGE_FULL_MESSAGE);
    markAllQuotesAsUnchanged(this.pageModels, product.quoteId(record));
    // The address has to be read before navigating. `ngOnInit` compares it with its own address
    // when the user comes back.
    const searchToRestore = { address: this.router.url, search: this.currentSearch() };
    if (!this.hasPartnerSession) this.pageModels.setPageModel('foundIn', searchToRestore); // the next visitor must not see it
    void this.router.navigateByUrl(`${product.root}/${screen}`);
  }

  private openPdfOrGetMessage(pdf: string): RequestMessage | void {
    // An accepted reply can still be empty. The user then gets a message in place of a document.
    if (!pdf) return { text: 'There is no document yet', isRefused: true };
    void this.filesService.openDocument(pdf);
  }
}
