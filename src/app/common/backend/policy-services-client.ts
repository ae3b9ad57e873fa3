import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { PolicyExpiry, Receipt } from '../common.model';
import { SellerService } from '../session/seller.service';
import { ApiClient } from './api-client';
import { accepted, Outcome, refused } from './outcome';
import { listIn, needed, numberIn, textIn } from './reply-values';

export interface ReceiptPage {
  receipts: readonly Receipt[];
  total: number;
}

export interface SalesPerson {
  code: string;
  name: string;
}

const DOCUMENT = 'Policy Document';

/** Who tells of banks and receipts: the agent portal, or the insurer's public services. */
export type Registry = 'ZERUDIR_URL_PREFIX' | 'PUBLIC_WEB_URL_PREFIX';

/** The policy services of the agent portal: payments, and the documents of issued policies. */
@Injectable({ providedIn: 'root' })
export class PolicyServicesClient {
  private readonly api = inject(ApiClient);
  private readonly seller = inject(SellerService);

  getAllBanks(registry?: Registry): Observable<Outcome<readonly string[]>> {
    return this.post(
      'getBanks',
      'the banks',
      { mastername: 'BankMaster', rownum: 10000, rnum: 0 },
      (reply: { BANKS: { BANK: { NAME: string | null }[] } }) =>
        accepted(reply.BANKS.BANK.map((bank) => needed(bank.NAME))),
      registry,
    );
  }

  getAllReceipts(
    partyCode: string,
    startCount: number,
    endCount: number,
    receiptNumber = '',
    registry?: Registry,
  ): Observable<Outcome<ReceiptPage>> {
    const body = {
      partyCode,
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
      (reply: {
        totalRecords: number | string | null;
        receipts?: Record<keyof Receipt, number | string | null>[] | null;
      }) => {
        const receipts = listIn(reply.receipts).map((receipt) => ({
          receiptNumber: textIn(needed(receipt.receiptNumber)),
          amount: numberIn(receipt.amount) ?? 0,
          balanceAmount: needed(numberIn(receipt.balanceAmount)),
        }));
        return accepted({ receipts, total: numberIn(reply.totalRecords) ?? receipts.length });
      },
      registry,
    );
  }

  /** Names in small letters: "receipt", "cheque" and others. */
  getpaymentModes(partyCode: string, subline: string): Observable<Outcome<readonly string[]>> {
    return this.post(
      'getPayementModes',
      'the ways to pay offline',
      { partyCode, transactionType: 'NB', subline, consentGiven: '' },
      (reply: string[]) => {
        const modes = reply.map((mode) => mode.toLowerCase());
        // The receipts of a shared agent's code are other people's money.
        return accepted(this.seller.visitor() ? modes.filter((mode) => mode !== 'receipt') : modes);
      },
    );
  }

  /** The sales persons of the banks. */
  getLgCodes(): Observable<Outcome<readonly SalesPerson[]>> {
    return this.post(
      'fetchSFNamesMaster',
      'the sales persons',
      {},
      (reply: { certificateNo: string | number | null; name: string | null }[]) =>
        accepted(
          reply.map(({ certificateNo, name }) => ({
            code: textIn(needed(certificateNo)),
            name: textIn(name),
          })),
        ),
    );
  }

  /** The value is what the service says about it. */
  sendPolicyDocToMail({ policyCode, expiryDate }: PolicyExpiry): Observable<Outcome<string>> {
    return this.post(
      'policyDocumentToMail',
      'the mail',
      { documentType: DOCUMENT, emailUpdate: 'false', expiryDate, policyNumber: policyCode },
      (reply: { errorCodes: { errorCode: string[] } }) =>
        accepted(needed(reply.errorCodes.errorCode[0])),
    );
  }

  /** The value is the PDF as Base64 text. */
  downloadPolicyDoc({ policyCode, expiryDate }: PolicyExpiry): Observable<Outcome<string>> {
    return this.post(
      'sendprintPolicyDocument',
      'the policy',
      { documentType: DOCUMENT, expiryDate, policyNumber: policyCode },
      (reply: { byteFormat?: string | null; errorMsg?: string | null }) =>
        reply.errorMsg ? refused(reply.errorMsg) : accepted(reply.byteFormat ?? ''),
    );
  }

  /** Reason 'taken': another customer has this PAN. `productName` is the campaign code. */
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
      (reply: { isValid?: string; msg?: string }) =>
        reply.isValid === 'true' && reply.msg
          ? refused(reply.msg, '', 'taken')
          : accepted(undefined),
    );
  }

  /** The token with which the portal for commercial lines opens. */
  commercial(body: {
    userName: string;
    agentCode: string;
    emailId: string;
  }): Observable<Outcome<string>> {
    return this.api.post(
      { base: 'commerical_Path', path: 'orvexpolicyservices/getTokenForOSTRELByUserId' },
      body,
      (reply: { token?: string }) => (reply.token ? accepted(reply.token) : refused()),
    );
  }

  private post<R, T>(
    operation: string,
    about: string,
    body: object,
    read: (reply: R) => Outcome<T>,
    base: Registry = 'ZERUDIR_URL_PREFIX',
  ): Observable<Outcome<T>> {
    const root = base === 'ZERUDIR_URL_PREFIX' ? '' : '/';
    const path = `${root}orvexpolicyservices/${operation}`;
    return this.api.post({ base, path, about }, body, read);
  }
}
