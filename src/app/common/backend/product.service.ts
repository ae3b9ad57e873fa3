import { inject } from '@angular/core';
import { Observable } from 'rxjs';
import {
  BankPayment,
  GProposal,
  PolicyExpiry,
  PrintProposal,
  QuotePage,
  QuoteSearch,
  StatusChange,
  StoredDocument,
  UploadFileData,
} from '../common.model';
import { Address, ApiClient, Base } from './api-client';
import { Outcome } from './outcome';
import {
  Consent,
  readBankPayment,
  readConsent,
  readDocument,
  readDocuments,
  readExpiry,
  readProposal,
  readProposalDocument,
  readSearch,
  readStatusChange,
  readUpload,
} from './product-replies';

/** Where most back ends have their calls, after the base address. */
const usualPaths = (name: string) => ({
  calculatePremium: `/Product/${name}/CalculatePremium`,
  saveProposer: `/Product/${name}/SaveProposerAndInsuredDetails`,
  proposal: `/Product/${name}/GProposal`,
  retrieve: `/Product/${name}/RetreiveQuoteDeatils`,
  search: `/Product/${name}/getAgentPendingQuotes`,
  upload: `/Product/${name}/DocumentUpload`,
  documents: `/Product/${name}/DocumentDetails`,
  document: `/Product/${name}/GetDocument`,
  expiryDate: `/Product/${name}/getExpiryDate`,
  print: `/Product/${name}/SendMailPrintPolicy`,
  bankPayment: `/Product/${name}/RUVIVOPaymentService`,
  statusChange: `/Admin/${name}/StatusChange`,
  consent: '/OTP/Generate',
});

type Call = keyof ReturnType<typeof usualPaths>;

/**
 * A product's back end. The addresses of calls are given only where they are not the usual ones:
 * as a path after `base`, or in full where the call goes elsewhere.
 */
export interface Backend<P, S, Q> extends Partial<Record<Call, string | Address>> {
  base: Base;
  /** As the addresses have it. */
  name: string;
  /** As the consent service has it, if differently. */
  consentName?: string;
  /** The keys under which the agent and the e-mail address travel, where they are not the usual ones. */
  proposalAuth?: string;
  proposalEmail?: string;
  searchAuth?: string;
  /** Sent along by products that know it: whether an expired customer link is to be refused. */
  isSendlinkExpiry?: boolean;
  readPremium(reply: unknown): Outcome<P>;
  readSaved(reply: unknown): Outcome<S>;
  readQuote(reply: unknown): Outcome<Q>;
  /** Where a proposal is answered in a form of its own. The value is what the back end says. */
  readProposal?(reply: unknown): Outcome<string>;
}

/** The calls that all products have. A product extends it with its table and the calls of its own. */
export class ProductService<R, P, S, Q> {
  protected readonly api = inject(ApiClient);

  constructor(private readonly backend: Backend<P, S, Q>) {}

  calculatePremium(record: R): Observable<Outcome<P>> {
    return this.api.post(this.at('calculatePremium'), record, (reply) =>
      this.backend.readPremium(reply),
    );
  }

  saveProposer(record: R): Observable<Outcome<S>> {
    return this.api.post(this.at('saveProposer'), record, (reply) => this.backend.readSaved(reply));
  }

  /** The value is what the back end says. */
  saveGProposerDetails(request: GProposal): Observable<Outcome<string>> {
    const { authenticationData, emailId, ...rest } = request;
    const { proposalAuth = 'authenticationData', proposalEmail = 'emailId' } = this.backend;
    const body = { ...rest, [proposalAuth]: authenticationData, [proposalEmail]: emailId };
    return this.api.post(this.at('proposal'), body, this.backend.readProposal ?? readProposal);
  }

  /** Reason 'hidden': there is nothing that a summary could show. */
  retrievequotedetails(quoteId: string, isSendlinkExpiry?: boolean): Observable<Outcome<Q>> {
    const body = { quoteId, isSendlinkExpiry: isSendlinkExpiry ?? this.backend.isSendlinkExpiry };
    return this.api.post(this.at('retrieve'), body, (reply) => this.backend.readQuote(reply));
  }

  searchPendingQuotes(search: QuoteSearch): Observable<Outcome<QuotePage>> {
    return this.api.post(this.at('search'), this.withSearchAuth(search), readSearch);
  }

  uploadDocument(upload: UploadFileData): Observable<Outcome<string>> {
    return this.api.post(this.at('upload'), upload, readUpload);
  }

  getDocumentDetails(quoteId: string): Observable<Outcome<readonly StoredDocument[]>> {
    return this.api.get({ ...this.at('documents'), query: { quoteId } }, readDocuments);
  }

  /** The value is the file as Base64 text. */
  getDocumentById(documentId: string): Observable<Outcome<string>> {
    return this.api.get({ ...this.at('document'), query: { documentId } }, readDocument);
  }

  /** The value: whether the premium counts as paid now. */
  offlinePayments(change: StatusChange): Observable<Outcome<boolean>> {
    const query = {
      amount1: change.amount1,
      amount2: change.amount2,
      apikey: change.apikey,
      premium: change.premium,
      bankName: change.bankName,
      branchName: change.branchName,
      chequeDate: change.chequeDate,
      chequeNumber: change.chequeNumber,
      receiptNo1: change.receiptNo1,
      receiptNo2: change.receiptNo2,
      shortfall: 'false',
      strBusinessType: 'NB',
      strInceptionDate: change.strInceptionDate,
      strPaymentType: change.strPaymentType,
      strQuoteNumber: change.strQuoteNumber,
      strUserType: 'p',
      userRole: 'ROLE_PARTNER',
    };
    return this.api.post({ ...this.at('statusChange'), query }, {}, readStatusChange);
  }

  ruvivoOfflinePayments(payment: BankPayment): Observable<Outcome> {
    return this.api.post(this.at('bankPayment'), payment, readBankPayment);
  }

  getexpireyDate(policyCode: string): Observable<Outcome<PolicyExpiry>> {
    return this.api.post(this.at('expiryDate'), { policyCode }, readExpiry);
  }

  /** The value is the PDF as Base64 text, or '' when it goes by mail. */
  getProposaldata(request: PrintProposal): Observable<Outcome<string>> {
    return this.api.post(this.at('print'), this.withSearchAuth(request), readProposalDocument);
  }

  consentState(mobileNo: string, quoteId: string): Observable<Outcome<Consent>> {
    const { name, consentName: product = name } = this.backend;
    const body = {
      mobileNo,
      product,
      quoteId,
      requestType: 'string',
      srnumber: 'string',
      type: 'verify',
    };
    return this.api.post(this.at('consent'), body, readConsent);
  }

  private at(call: Call): Address {
    const { base, name, [call]: own = usualPaths(name)[call] } = this.backend;
    return typeof own === 'string' ? { base, path: own } : own;
  }

  private withSearchAuth({ authenticationData, ...rest }: QuoteSearch | PrintProposal): object {
    return { ...rest, [this.backend.searchAuth ?? 'authenticationData']: authenticationData };
  }
}
