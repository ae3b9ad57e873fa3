import { inject, Injectable } from '@angular/core';
import { Observable, of } from 'rxjs';
import { PolicyExpiry, Receipt } from '../common.model';
import { SellerService } from '../session/seller.service';
import { ApiClient } from './api-client';
import { createNumberFields } from './normalize-reply';
import { acceptedOutcome, Outcome, refusedOutcome } from './outcome';

export interface ReceiptPage {
  receipts: readonly Receipt[];
  total: number;
}

export interface SalesPerson {
  code: string;
  name: string;
}

/** What a policy holder enters to find a policy. Fields that they leave empty are ''. */
export interface PolicyHolder {
  dateOfBirth: string;
  mobileNo: string;
  panNumber: string;
  loanAccountNumber: string;
  policyNo: string;
  /** The user name in the motor back end, if the user is signed in there. */
  userName?: string;
}

/** A reply whose `errorCode` has a message for the user, even after a success. */
interface ServiceReply {
  errorCodes?: { errorCode?: string[] };
}

/** The base URL of the service that lists banks and receipts: the agent portal, or the insurer's public services. */
export type ReceiptSource = 'ZERUDIR_URL_PREFIX' | 'PUBLIC_WEB_URL_PREFIX';

/** Determines which receipts and payment methods are available for an offline payment. */
export interface OfflinePaymentOffice {
  /** The code of the agent whose receipts and payment methods are available. By default, the seller's code. */
  partyCode?: string;
  /** The kind of insurance, for example "Health". */
  subline: string;
  /** The service that lists the receipts. By default, the agent portal. */
  receiptSource?: ReceiptSource;
}

const NO_DOCUMENT = 'There is no document for this policy yet';
const RECEIPT_NUMBER_FIELDS = createNumberFields('totalRecords amount balanceAmount');

@Injectable({ providedIn: 'root' })
export class PolicyServicesClient {
  private readonly apiClient = inject(ApiClient);
  private readonly sellerService = inject(SellerService);

  getAllBanks(receiptSource?: ReceiptSource): Observable<Outcome<readonly string[]>> {
    return this.postToPolicyServices(
      'getBanks',
      'the banks',
      { mastername: 'BankMaster', rownum: 10000, rnum: 0 },
      (reply: { BANKS: { BANK: { NAME?: string }[] } }) =>
        acceptedOutcome(reply.BANKS.BANK.flatMap(({ NAME }) => NAME || [])),
      receiptSource,
    );
  }

  /**
   * Returns a page of the agent's receipts. A partner's users share one agent code. So that they don't see each other's
   * receipts, they get only the receipt whose full number they enter.
   */
  getAllReceipts(
    office: OfflinePaymentOffice,
    startCount: number,
    endCount: number,
    receiptNumber = '',
  ): Observable<Outcome<ReceiptPage>> {
    const isAgentCodeShared = !!this.sellerService.getPartnerSession();
    if (isAgentCodeShared && !receiptNumber) return of(acceptedOutcome({ receipts: [], total: 0 }));
    const hasSearchedNumber = (receipt: Receipt) =>
      receipt.receiptNumber === receiptNumber.toUpperCase();
    const body = {
      partyCode: this.getPartyCode(office),
      startDate: null,
      isInternal: null,
      startCount,
      endCount,
      receiptNumber,
      proposerPartyCode: null,
      referenceNumber: null,
      posCode: null,
      lobName: null,
    };
    return this.postToPolicyServices(
      'getAllReceiptsForPolicies',
      'the receipts',
      body,
      (reply: { totalRecords?: number; receipts?: Partial<Receipt>[] } = {}) => {
        const receipts = (reply.receipts ?? []).flatMap(
          ({ amount = 0, balanceAmount, receiptNumber }) =>
            receiptNumber && balanceAmount !== undefined
              ? { receiptNumber, amount, balanceAmount }
              : [],
        );
        const matchingReceipts = receipts.filter(hasSearchedNumber);
        return acceptedOutcome(
          isAgentCodeShared
            ? { receipts: matchingReceipts, total: matchingReceipts.length }
            : { receipts, total: reply.totalRecords ?? receipts.length },
        );
      },
      office.receiptSource,
    );
  }

  /** Returns the payment methods in lower case, for example "receipt" and "cheque". */
  getpaymentModes(office: OfflinePaymentOffice): Observable<Outcome<readonly string[]>> {
    const partyCode = this.getPartyCode(office);
    const { subline } = office;
    return this.postToPolicyServices(
      'getPayementModes',
      'the offline payment methods',
      { partyCode, transactionType: 'NB', subline, consentGiven: '' },
      (reply: string[] = []) => {
        const modes = reply.map((mode) => mode.toLowerCase());
        // A partner's users share one agent code, so they have to enter the number of their own receipt. Only Ruvivo's
        // staff know such numbers.
        const canUseReceipts =
          !this.sellerService.getPartnerSession() || this.sellerService.isAgentOf('ruvivo');
        return acceptedOutcome(canUseReceipts ? modes : modes.filter((mode) => mode !== 'receipt'));
      },
    );
  }

  /** Returns the sales persons of the partner banks. */
  getLgCodes(): Observable<Outcome<readonly SalesPerson[]>> {
    return this.postToPolicyServices(
      'fetchSFNamesMaster',
      'the sales persons',
      {},
      (reply: { certificateNo?: string; name?: string }[]) =>
        acceptedOutcome(
          reply.flatMap(({ certificateNo, name = '' }) =>
            certificateNo ? { code: certificateNo, name } : [],
          ),
        ),
    );
  }

  /** Sends a policy document by e-mail when a seller asks for it. The outcome's value is a message for the user. */
  sendPolicyDocToMail(policy: PolicyExpiry): Observable<Outcome<string>> {
    return this.requestPolicyEmail({
      ...createPolicyDocumentRequest(policy),
      emailUpdate: 'false',
    });
  }

  /** Sends a policy document by e-mail when the policy holder asks for it. */
  policyDocumentToMail(policy: PolicyExpiry): Observable<Outcome<string>> {
    return this.requestPolicyEmail(createPolicyDocumentRequest(policy));
  }

  /** Returns the PDF of a policy as Base64 text, for sellers. */
  downloadPolicyDoc(policy: PolicyExpiry): Observable<Outcome<string>> {
    return this.postToPolicyServices(
      'sendprintPolicyDocument',
      'the policy',
      createPolicyDocumentRequest(policy),
      (reply: { byteFormat?: string; errorMsg?: string }) =>
        reply.byteFormat && !reply.errorMsg
          ? acceptedOutcome(reply.byteFormat)
          : refusedOutcome(reply.errorMsg || NO_DOCUMENT),
    );
  }

  /** Returns the PDF of a policy as Base64 text, for policy holders. */
  policyDocumentObject(policy: PolicyExpiry): Observable<Outcome<string>> {
    return this.postToPolicyServices(
      'policyDocumentObject',
      'the policy',
      createPolicyDocumentRequest(policy),
      (reply: { file?: string }) =>
        reply.file ? acceptedOutcome(reply.file) : refusedOutcome(NO_DOCUMENT),
    );
  }

  /** Returns the policies that match everything the policy holder has entered. */
  searchPolicyForMail(holder: PolicyHolder): Observable<Outcome<readonly PolicyExpiry[]>> {
    return this.postToPolicyServices(
      'searchPolicyForMail',
      'the policies',
      holder,
      (reply: PolicyExpiry[] | ServiceReply) =>
        Array.isArray(reply)
          ? acceptedOutcome(
              reply.flatMap(({ policyCode, expiryDate = '' }) =>
                policyCode ? { policyCode, expiryDate } : [],
              ),
            )
          : refusedOutcome(readMessageFromErrorCodes(reply)),
    );
  }

  /**
   * Returns a refusal with the reason 'taken' if another customer has this PAN. Only the text "true" in `isValid` means
   * that, not the boolean `true`. `productName` is the campaign code.
   */
  checkDedupeValidation(person: {
    panNumber: string;
    productName?: string;
    dob?: string;
    customerId?: string;
  }): Observable<Outcome> {
    return this.postToPolicyServices(
      'dedupeCheckCustomerId',
      'the PAN',
      { ...person, subline: '' },
      ({ isValid, msg }: { isValid?: string | boolean; msg?: string }) =>
        isValid === 'true' && msg ? refusedOutcome(msg, '', 'taken') : acceptedOutcome(undefined),
    );
  }

  /** Returns the token that opens the portal for commercial insurance. */
  commercial(body: {
    userName: string;
    agentCode: string;
    emailId: string;
  }): Observable<Outcome<string>> {
    return this.apiClient.post(
      { base: 'commerical_Path', path: 'orvexpolicyservices/getTokenForOSTRELByUserId' },
      body,
      (reply: { token?: string }) =>
        reply.token ? acceptedOutcome(reply.token) : refusedOutcome(),
    );
  }

  /**
   * Asks the service to send a policy by e-mail. Any reply counts as a success, because the service sends the policy
   * even if the reply has an `errorCode`.
   */
  private requestPolicyEmail(body: object): Observable<Outcome<string>> {
    return this.postToPolicyServices(
      'policyDocumentToMail',
      'the mail',
      body,
      (reply: ServiceReply) =>
        acceptedOutcome(
          readMessageFromErrorCodes(reply) || 'The policy document was sent by e-mail',
        ),
    );
  }

  private getPartyCode({
    partyCode = this.sellerService.getAuthData()?.agentId,
  }: OfflinePaymentOffice): string {
    return partyCode ?? '';
  }

  private postToPolicyServices<R, T>(
    operation: string,
    replyTopic: string,
    body: object,
    readReply: (reply: R) => Outcome<T>,
    base: ReceiptSource = 'ZERUDIR_URL_PREFIX',
  ): Observable<Outcome<T>> {
    const pathPrefix = base === 'ZERUDIR_URL_PREFIX' ? '' : '/';
    const path = `${pathPrefix}orvexpolicyservices/${operation}`;
    return this.apiClient.post(
      { base, path, about: replyTopic, numbers: RECEIPT_NUMBER_FIELDS },
      body,
      readReply,
    );
  }
}

function createPolicyDocumentRequest({ policyCode, expiryDate }: PolicyExpiry) {
  return { documentType: 'Policy Document', expiryDate, policyNumber: policyCode };
}

function readMessageFromErrorCodes({ errorCodes }: ServiceReply): string {
  return errorCodes?.errorCode?.[0] ?? '';
}
