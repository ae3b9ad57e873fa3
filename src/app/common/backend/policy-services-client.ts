import { inject, Injectable } from '@angular/core';
import { Observable, of } from 'rxjs';
import { PolicyExpiry, Receipt } from '../common.model';
import { SellerService } from '../session/seller.service';
import { ApiClient } from './api-client';
import { numberFields } from './normalize-reply';
import { accepted, Outcome, refused } from './outcome';

export interface ReceiptPage {
  receipts: readonly Receipt[];
  total: number;
}

export interface SalesPerson {
  code: string;
  name: string;
}

/** What the holder of a policy knows. Entries that were left out travel empty. */
export interface PolicyHolder {
  dateOfBirth: string;
  mobileNo: string;
  panNumber: string;
  loanAccountNumber: string;
  policyNo: string;
  /** Of the motor back end, if somebody is signed in there. */
  userName?: string;
}

/** How the services tell what became of a request. */
interface ServiceReply {
  errorCodes?: { errorCode?: string[] };
}

/** Who tells of banks and receipts: the agent portal, or the insurer's public services. */
export type ReceiptSource = 'ZERUDIR_URL_PREFIX' | 'PUBLIC_WEB_URL_PREFIX';

/** Who takes premiums that aren't paid online. */
export interface OfflinePaymentOffice {
  /** In whose name receipts and ways to pay are looked up, if not in the seller's own. */
  partyCode?: string;
  /** For which kind of insurance. */
  subline: string;
  /** Who tells of banks and receipts, if not the agent portal. */
  receiptSource?: ReceiptSource;
}

const NO_DOCUMENT = 'There is no document for this policy yet';
const RECEIPT_NUMBERS = numberFields('totalRecords amount balanceAmount');

/** The policy services of the agent portal: payments, and the documents of issued policies. */
@Injectable({ providedIn: 'root' })
export class PolicyServicesClient {
  private readonly apiClient = inject(ApiClient);
  private readonly sellerService = inject(SellerService);

  getAllBanks(source?: ReceiptSource): Observable<Outcome<readonly string[]>> {
    return this.post(
      'getBanks',
      'the banks',
      { mastername: 'BankMaster', rownum: 10000, rnum: 0 },
      (reply: { BANKS: { BANK: { NAME?: string }[] } }) =>
        accepted(reply.BANKS.BANK.flatMap(({ NAME }) => NAME || [])),
      source,
    );
  }

  /** Where many people share an agent's code, receipts are found by their whole number only. */
  getAllReceipts(
    office: OfflinePaymentOffice,
    startCount: number,
    endCount: number,
    receiptNumber = '',
  ): Observable<Outcome<ReceiptPage>> {
    const isAgentCodeShared = !!this.sellerService.partnerSession();
    if (isAgentCodeShared && !receiptNumber) return of(accepted({ receipts: [], total: 0 }));
    const hasSearchedNumber = (receipt: Receipt) =>
      receipt.receiptNumber === receiptNumber.toUpperCase();
    const body = {
      partyCode: this.partyCodeFor(office),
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
    return this.post(
      'getAllReceiptsForPolicies',
      'the receipts',
      body,
      (reply: { totalRecords?: number; receipts?: Partial<Receipt>[] } = {}) => {
        // One that can't be used hides no other.
        const receipts = (reply.receipts ?? []).flatMap(
          ({ amount = 0, balanceAmount, receiptNumber }) =>
            receiptNumber && balanceAmount !== undefined
              ? { receiptNumber, amount, balanceAmount }
              : [],
        );
        const matchingReceipts = receipts.filter(hasSearchedNumber);
        return accepted(
          isAgentCodeShared
            ? { receipts: matchingReceipts, total: matchingReceipts.length }
            : { receipts, total: reply.totalRecords ?? receipts.length },
        );
      },
      office.receiptSource,
    );
  }

  /** Names in small letters: "receipt", "cheque" and others. */
  getpaymentModes(office: OfflinePaymentOffice): Observable<Outcome<readonly string[]>> {
    const partyCode = this.partyCodeFor(office);
    const { subline } = office;
    return this.post(
      'getPayementModes',
      'the offline payment methods',
      { partyCode, transactionType: 'NB', subline, consentGiven: '' },
      (reply: string[] = []) => {
        const modes = reply.map((mode) => mode.toLowerCase());
        // The receipts of a shared agent's code are other people's money. Ruvivo's staff know their own.
        const hasReceipts =
          !this.sellerService.partnerSession() || this.sellerService.isAgentOf('ruvivo');
        return accepted(hasReceipts ? modes : modes.filter((mode) => mode !== 'receipt'));
      },
    );
  }

  /** The sales persons of the banks. */
  getLgCodes(): Observable<Outcome<readonly SalesPerson[]>> {
    return this.post(
      'fetchSFNamesMaster',
      'the sales persons',
      {},
      (reply: { certificateNo?: string; name?: string }[]) =>
        accepted(
          reply.flatMap(({ certificateNo, name = '' }) =>
            certificateNo ? { code: certificateNo, name } : [],
          ),
        ),
    );
  }

  /** The value is what the service says about it. */
  sendPolicyDocToMail(policy: PolicyExpiry): Observable<Outcome<string>> {
    return this.requestPolicyMail({ ...documentRequest(policy), emailUpdate: 'false' });
  }

  /** The same for the holder of the policy. */
  policyDocumentToMail(policy: PolicyExpiry): Observable<Outcome<string>> {
    return this.requestPolicyMail(documentRequest(policy));
  }

  /** The value is the PDF as Base64 text. */
  downloadPolicyDoc(policy: PolicyExpiry): Observable<Outcome<string>> {
    return this.post(
      'sendprintPolicyDocument',
      'the policy',
      documentRequest(policy),
      (reply: { byteFormat?: string; errorMsg?: string }) =>
        reply.byteFormat && !reply.errorMsg
          ? accepted(reply.byteFormat)
          : refused(reply.errorMsg || NO_DOCUMENT),
    );
  }

  /** The same for the holder of the policy. */
  policyDocumentObject(policy: PolicyExpiry): Observable<Outcome<string>> {
    return this.post(
      'policyDocumentObject',
      'the policy',
      documentRequest(policy),
      (reply: { file?: string }) => (reply.file ? accepted(reply.file) : refused(NO_DOCUMENT)),
    );
  }

  /** The policies of a holder whom all these entries fit. */
  searchPolicyForMail(holder: PolicyHolder): Observable<Outcome<readonly PolicyExpiry[]>> {
    return this.post(
      'searchPolicyForMail',
      'the policies',
      holder,
      (reply: PolicyExpiry[] | ServiceReply) =>
        Array.isArray(reply)
          ? accepted(
              reply.flatMap(({ policyCode, expiryDate = '' }) =>
                policyCode ? { policyCode, expiryDate } : [],
              ),
            )
          : refused(resultText(reply)),
    );
  }

  /**
   * Reason 'taken': another customer has this PAN. Only the text "true" says so, not the value. `productName` is the
   * campaign code.
   */
  checkDedupeValidation(person: {
    panNumber: string;
    productName?: string;
    dob?: string;
    customerId?: string;
  }): Observable<Outcome> {
    return this.post(
      'dedupeCheckCustomerId',
      'the PAN',
      { ...person, subline: '' },
      ({ isValid, msg }: { isValid?: string | boolean; msg?: string }) =>
        isValid === 'true' && msg ? refused(msg, '', 'taken') : accepted(undefined),
    );
  }

  /** The token with which the portal for commercial lines opens. */
  commercial(body: {
    userName: string;
    agentCode: string;
    emailId: string;
  }): Observable<Outcome<string>> {
    return this.apiClient.post(
      { base: 'commerical_Path', path: 'orvexpolicyservices/getTokenForOSTRELByUserId' },
      body,
      (reply: { token?: string }) => (reply.token ? accepted(reply.token) : refused()),
    );
  }

  /** Whatever is said, the policy goes out. */
  private requestPolicyMail(body: object): Observable<Outcome<string>> {
    return this.post('policyDocumentToMail', 'the mail', body, (reply: ServiceReply) =>
      accepted(resultText(reply) || 'The policy document was sent by e-mail'),
    );
  }

  private partyCodeFor({
    partyCode = this.sellerService.auth()?.agentId,
  }: OfflinePaymentOffice): string {
    return partyCode ?? '';
  }

  private post<R, T>(
    operation: string,
    about: string,
    body: object,
    read: (reply: R) => Outcome<T>,
    base: ReceiptSource = 'ZERUDIR_URL_PREFIX',
  ): Observable<Outcome<T>> {
    const pathPrefix = base === 'ZERUDIR_URL_PREFIX' ? '' : '/';
    const path = `${pathPrefix}orvexpolicyservices/${operation}`;
    return this.apiClient.post({ base, path, about, numbers: RECEIPT_NUMBERS }, body, read);
  }
}

function documentRequest({ policyCode, expiryDate }: PolicyExpiry) {
  return { documentType: 'Policy Document', expiryDate, policyNumber: policyCode };
}

function resultText({ errorCodes }: ServiceReply): string {
  return errorCodes?.errorCode?.[0] ?? '';
}
