import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { catchError, map, Observable, of } from 'rxjs';
import { Globals } from '../session/globals';
import { normalizeReply, NumberFields } from './normalize-reply';
import { httpFailureOutcome, NO_REPLY, Outcome, unreadableReplyOutcome } from './outcome';

/** The fields of `Globals` that can be the base of an address. */
export type BaseAddressKey = {
  [K in keyof Globals]-?: Globals[K] extends string ? K : never;
}[keyof Globals];

export interface Endpoint {
  base: BaseAddressKey;
  /** Appended to the base without a separator: some bases end in "/", and their paths begin without it. */
  path: string;
  query?: Record<string, string | number | null | undefined>;
  /** What the reply is about, for the error message if it can't be read: "the price" */
  about?: string;
  /** The number fields of the reply. All others are text, see `normalizeReply`. */
  numbers?: NumberFields;
  /**
   * Set if fields with null have to stay in the reply, because their names are what matters, as in a list of
   * occupations.
   */
  skipsNormalizing?: true;
}

/**
 * Sends all requests to the insurer's services except the sign-in, where 0 and "0" differ. The observables never fail:
 * an error becomes an outcome.
 */
@Injectable({ providedIn: 'root' })
export class ApiClient {
  private readonly http = inject(HttpClient);
  private readonly globals = inject(Globals);

  get<R, T>(endpoint: Endpoint, read: (reply: R) => Outcome<T>): Observable<Outcome<T>> {
    return mapReplyToOutcome(this.http.get(this.buildEndpointUrl(endpoint)), read, endpoint);
  }

  post<R, T>(
    endpoint: Endpoint,
    body: unknown,
    read: (reply: R) => Outcome<T>,
    headers: Record<string, string> = {},
  ): Observable<Outcome<T>> {
    return mapReplyToOutcome(
      this.http.post(this.buildEndpointUrl(endpoint), body, { headers }),
      read,
      endpoint,
    );
  }

  buildEndpointUrl({ base, path, query }: Endpoint): string {
    // HttpParams would not encode "=", "/" and ":". The back ends expect "null" for a missing value.
    const values = Object.entries(query ?? {}).map(
      ([name, value]) => `${name}=${encodeURIComponent(value ?? 'null')}`,
    );
    return this.globals[base] + path + (query ? `?${values.join('&')}` : '');
  }
}

/** Turns a reply or an error into an outcome. `read` throws if it can't read the reply. */
function mapReplyToOutcome<R, T>(
  reply: Observable<unknown>,
  read: (reply: R) => Outcome<T>,
  { about, skipsNormalizing, numbers }: Endpoint,
): Observable<Outcome<T>> {
  return reply.pipe(
    map((received) => {
      try {
        return read((skipsNormalizing ? received : normalizeReply(received, numbers)) as R);
      } catch (error) {
        if (!received) return NO_REPLY;
        console.warn("Can't be read:", about, error); // never log the reply, because it has customers' data
        return unreadableReplyOutcome(about);
      }
    }),
    catchError(({ status }: HttpErrorResponse) => of(httpFailureOutcome(status, about))),
  );
}
