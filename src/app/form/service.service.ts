import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { ApiClient } from '../common/backend/api-client';
import { acceptedOutcome, NO_REPLY, Outcome } from '../common/backend/outcome';

export interface Enquiry {
  name: string;
  mobileNumber: string;
  emailId: string;
  question: string;
  /** How the user rates the app: 1 to 5 stars, or 0 without a rating. */
  rating: number;
}

/** Client for the insurer's chat service, which answers questions and passes enquiries on to the staff. */
@Injectable({ providedIn: 'root' })
export class ServiceService {
  private readonly apiClient = inject(ApiClient);

  getMsgs(query: string): Observable<Outcome<string>> {
    return this.apiClient.post(
      { base: 'CHAT_BACKEND_URL_PREFIX', path: '/Chatform' },
      { query, reply: '' },
      ({ reply }: { reply?: string }) => (reply ? acceptedOutcome(reply) : NO_REPLY),
    );
  }

  saveUser(enquiry: Enquiry): Observable<Outcome> {
    return this.apiClient.post(
      { base: 'CHAT_BACKEND_URL_PREFIX', path: '/form/employee' },
      enquiry,
      (reply: unknown) => (reply ? acceptedOutcome(undefined) : NO_REPLY),
    );
  }
}
