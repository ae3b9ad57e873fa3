import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { catchError, map, Observable, of } from 'rxjs';
import { Globals } from '../session/globals';
import { normalizeReply, NumberFields } from './normalize-reply';
import { httpFailureOutcome, NO_REPLY, Outcome, unreadableReply } from './outcome';

/** The fields of `Globals` that hold an address. */
export type BaseAddressKey = {
  [K in keyof Globals]-?: Globals[K] extends string ? K : never;
}[keyof Globals];

export interface Endpoint {
  base: BaseAddressKey;
  /** Joined to the base as it stands: some bases end in "/", and their paths begin without it. */
  path: string;
  query?: Record<string, string | number | null | undefined>;
  /** What the reply is about, for when it can't be read: "the price" */
  about?: string;
  /** All else in the reply is text: see `normalizeReply`. */
  numbers?: NumberFields;
  /** Only the names in the reply count, also where null stands: it is read as it comes. */
  skipsNormalizing?: true;
}

/**
 * All requests to the insurer's services but the sign-in: there the number 0 is a denial, and the text "0" is none.
 * They never fail: what goes wrong becomes an outcome.
 */
@Injectable({ providedIn: 'root' })
export class ApiClient {
  private readonly http = inject(HttpClient);
  private readonly globals = inject(Globals);

  get<R, T>(endpoint: Endpoint, read: (reply: R) => Outcome<T>): Observable<Outcome<T>> {
    return toOutcome(this.http.get(this.urlOf(endpoint)), read, endpoint);
  }

  post<R, T>(
    endpoint: Endpoint,
    body: unknown,
    read: (reply: R) => Outcome<T>,
    headers: Record<string, string> = {},
  ): Observable<Outcome<T>> {
    return toOutcome(this.http.post(this.urlOf(endpoint), body, { headers }), read, endpoint);
  }

  urlOf({ base, path, query }: Endpoint): string {
    // HttpParams would leave "=", "/" and ":" as they are. An absent value travels as "null".
    const values = Object.entries(query ?? {}).map(
      ([name, value]) => `${name}=${encodeURIComponent(value ?? 'null')}`,
    );
    return this.globals[base] + path + (query ? `?${values.join('&')}` : '');
  }
}

/** A reader that does not find its way in a reply throws. */
function toOutcome<R, T>(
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
        console.warn("Can't be read:", about, error); // never the answer, which tells of customers
        return unreadableReply(about);
      }
    }),
    catchError(({ status }: HttpErrorResponse) => of(httpFailureOutcome(status, about))),
  );
}
