import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { ApiClient } from '../common/backend/api-client';
import { ConsentRequest, createDefaultCalls } from '../common/backend/calls';
import {
  acceptedOutcome,
  Outcome,
  refusedOutcome,
  unclearOutcome,
} from '../common/backend/outcome';
import { Consent } from '../common/backend/product-replies';
import { ProductConsent } from '../common/product/product-consent';

type ConsentEndpoint = Pick<ProductConsent<never>, 'base' | 'folder' | 'statusField'>;
type ProductNames = Pick<ProductConsent<never>, 'key' | 'name' | 'nameForConsentStatus'>;

interface OtpReply {
  OTPRESULT?: { STATUS?: { StatusCode?: string; statusCode?: string; Message?: string } };
}

/** Sends and checks the codes with which customers accept a proposal. Each product has its own address for this. */
@Injectable({ providedIn: 'root' })
export class OtpService {
  private readonly apiClient = inject(ApiClient);

  /** Sends a code to the customer. Any reply without an error code counts as success. */
  generateOTP(body: object, endpoint: ConsentEndpoint): Observable<Outcome> {
    return this.postOtpRequest(body, endpoint, 'Generate', (reply) => {
      const status = reply.OTPRESULT?.STATUS;
      return status?.[endpoint.statusField ?? 'StatusCode']?.startsWith('E-')
        ? refusedOutcome(status.Message)
        : acceptedOutcome(undefined);
    });
  }

  validateOTP(body: object, endpoint: ConsentEndpoint): Observable<Outcome> {
    return this.postOtpRequest(body, endpoint, 'Validate', (reply) => {
      const status = reply.OTPRESULT?.STATUS;
      return status?.[endpoint.statusField ?? 'StatusCode'] === 'S-0001'
        ? acceptedOutcome(undefined)
        : refusedOutcome(status?.Message || 'This code was not accepted. Ask for a new code');
    });
  }

  /**
   * Asks the back end whether the customer has agreed. Don't call this for services with the `requestFormat` "named",
   * because they would send another code.
   */
  getConsentState(
    consentRequest: ConsentRequest,
    {
      base,
      folder = '',
      key,
      name = key,
      nameForConsentStatus = name,
    }: ConsentEndpoint & ProductNames,
  ): Observable<Outcome<Consent>> {
    const { about, body, path, read } = createDefaultCalls(nameForConsentStatus).consentState;
    const address = { base, path: `${folder}${path}`, about };
    return this.apiClient.post(address, body!(consentRequest), (reply) =>
      read(reply, consentRequest),
    );
  }

  private postOtpRequest(
    body: object,
    { base, folder = '' }: ConsentEndpoint,
    operation: 'Generate' | 'Validate',
    readReply: (reply: OtpReply) => Outcome,
  ): Observable<Outcome> {
    return this.apiClient.post(
      { base, path: `${folder}/OTP/${operation}` },
      body,
      (reply?: OtpReply) => (reply ? readReply(reply) : unclearOutcome('No Data Found')),
    );
  }
}
