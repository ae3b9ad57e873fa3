import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { environment } from '../../../environments/environment';
import { ApiClient } from '../backend/api-client';
import { acceptedOutcome, Outcome, refusedOutcome, unclearOutcome } from '../backend/outcome';
import { isYes, ReplyFlag, requireValue } from '../backend/reply-values';
import { Customer } from '../product/product';
import { KycDetails } from '../product/product-kyc';

export interface KycSearch {
  quoteId: string;
  customer: Customer;
  userName?: string;
  returnURL?: string;
  /**
   * The CKYC number to search for. By default, the search uses the PAN. With '', it uses only the person's name and
   * other details.
   */
  ckycNo?: string;
}

interface StatusReply extends KycDetails {
  applicationStatus?: string;
  pan?: string;
}

const APP_CREDENTIALS = { appId: 'Ravodod', appKey: environment.KYC_APP_KEY };

export const NO_RESULT_TEXT =
  'The KYC check gave no result, so the proposer has not been verified yet';
export const NOT_FINISHED_TEXT = 'The KYC check is not complete yet';
export const NOT_FINISHED_OUTCOME = refusedOutcome(NOT_FINISHED_TEXT);
export const KYC_FAILED_TEXT = 'Kyc Verification Failed';
/** Shown on the summary after a failed KYC check. */
export const HOW_TO_VERIFY_IDENTITY_TEXT =
  'Correct the PAN, name or date of birth, or check the identity below';
const NOT_VERIFIED = refusedOutcome(KYC_FAILED_TEXT, '', 'not-verified');

/**
 * Sends requests to the KYC provider. An outcome with the reason 'not-verified' means that the proposer has failed the
 * KYC check. After any other failure, there is no result yet.
 */
@Injectable({ providedIn: 'root' })
export class KycClient {
  private readonly apiClient = inject(ApiClient);

  /** Returns a token for `verifykycDetails`. It is valid for one search. */
  getTokenforkyc({ customer, ckycNo }: KycSearch): Observable<Outcome<string | undefined>> {
    const body = {
      ...APP_CREDENTIALS,
      customerName: customer.firstName + customer.lastName,
      dob: customer.birthDate,
      ...(ckycNo !== undefined && { redirectedUrl: '', token: 'string' }),
    };
    return this.post('/generateKYCToken', body, ({ token }: { token?: string }) =>
      token === '' ? refusedOutcome(NO_RESULT_TEXT) : acceptedOutcome(token),
    );
  }

  verifykycDetails(search: KycSearch, token?: string): Observable<Outcome<KycDetails>> {
    const { quoteId, customer, userName, returnURL = '', ckycNo } = search;
    const body = {
      ...APP_CREDENTIALS,
      customerName: customer.firstName + customer.lastName,
      mobileNo: customer.mobile,
      emailId: customer.email,
      panNumber: ckycNo === undefined ? customer.pan : '',
      dob_doi: customer.birthDate,
      userName,
      quoteNo: quoteId,
      customerType: 'Individual',
      returnURL,
      token,
      appName: 'Ravodod',
      policyNo: quoteId,
      uniqueId: quoteId,
      ckycNo,
    };
    return this.post(
      '/v1/searchDownloadKYCDetails',
      body,
      (reply: { kycStatus?: ReplyFlag; kycDetails?: KycDetails }) =>
        isYes(reply.kycStatus) ? acceptedOutcome(reply.kycDetails ?? {}) : NOT_VERIFIED,
    );
  }

  /** Returns the URL of the KYC provider's page for checking the proposer. That page leads back to `returnURL`. */
  getforkyc(quoteId: string, customer: Customer, returnURL: string): Observable<Outcome<string>> {
    const body = {
      customerType: 'I',
      returnURL,
      dateOfBirth: customer.birthDate,
      panNumber: customer.pan,
      uniqueId: quoteId,
    };
    return this.post('/v1/generateLink', body, ({ url = '' }: { url?: string }) =>
      /^https?:\/\//i.test(url)
        ? acceptedOutcome(url)
        : refusedOutcome("We can't open the KYC check. Try again later"),
    );
  }

  /** Returns the result of the check on the KYC provider's page. */
  getkycStatus(quoteId: string): Observable<Outcome<KycDetails>> {
    return this.post(
      '/v1/getKycStatusResults',
      { uniqueId: quoteId },
      ({ applicationStatus, pan, ...details }: StatusReply) => {
        if (applicationStatus === 'Success') return acceptedOutcome({ panNumber: pan, ...details });
        // With any other status than "Failure", the check isn't finished yet, and the result can be requested again
        return requireValue(applicationStatus) === 'Failure'
          ? NOT_VERIFIED
          : unclearOutcome(NOT_FINISHED_TEXT);
      },
    );
  }

  private post<R, T>(
    path: string,
    body: object,
    readReply: (reply: R) => Outcome<T>,
  ): Observable<Outcome<T>> {
    return this.apiClient.post({ base: 'EKYC_PATH', path }, body, readReply);
  }
}
