import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { catchError, map, Observable, of } from 'rxjs';
import { Globals } from '../session/globals';
import { normalizeReply, NumberFields } from './normalize-reply';
import { getHttpFailureOutcome, NO_REPLY, Outcome, unreadableReplyOutcome } from './outcome';

/** Names of the fields in `Globals` that can hold a base URL. */
export type BaseAddressKey = {
  [K in keyof Globals]-?: Globals[K] extends string ? K : never;
}[keyof Globals];

export interface Endpoint {
  base: BaseAddressKey;
  /** The path after the base URL. Begins with "/", unless the base URL ends with it. */
  path: string;
  query?: Record<string, string | number | null | undefined>;
  /** The topic of the reply in error messages, for example "the price". */
  about?: string;
  /** The names of the reply's number fields. `normalizeReply` turns other fields into text. */
  numbers?: NumberFields;
  /** Set this to get the reply as it was sent. `normalizeReply` would remove null fields. */
  skipsNormalizing?: true;
}

/** Sends requests to the insurer's services. After an error, the observables emit a failed `Outcome`. */
@Injectable({ providedIn: 'root' })
export class ApiClient {
  private readonly http = inject(HttpClient);
  private readonly globals = inject(Globals);

  get<R, T>(endpoint: Endpoint, readReply: (reply: R) => Outcome<T>): Observable<Outcome<T>> {
    return mapReplyToOutcome(this.http.get(this.buildEndpointUrl(endpoint)), readReply, endpoint);
  }

  post<R, T>(
    endpoint: Endpoint,
    body: unknown,
    readReply: (reply: R) => Outcome<T>,
    headers: Record<string, string> = {},
  ): Observable<Outcome<T>> {
    return mapReplyToOutcome(
      this.http.post(this.buildEndpointUrl(endpoint), body, { headers }),
      readReply,
      endpoint,
    );
  }

  buildEndpointUrl({ base, path, query }: Endpoint): string {
    // HttpParams isn't used, because it doesn't encode "=", "/" and ":". The back ends expect "null" for a missing
    // value.
    const queryParameters = Object.entries(query ?? {}).map(
      ([name, value]) => `${name}=${encodeURIComponent(value ?? 'null')}`,
    );
    return this.globals[base] + path + (query ? `?${queryParameters.join('&')}` : '');
  }
}

function mapReplyToOutcome<R, T>(
  reply: Observable<unknown>,
  readReply: (reply: R) => Outcome<T>,
  { about, skipsNormalizing, numbers }: Endpoint,
): Observable<Outcome<T>> {
  return reply.pipe(
    map((replyBody) => {
      try {
        return readReply((skipsNormalizing ? replyBody : normalizeReply(replyBody, numbers)) as R);
      } catch (error) {
        if (!replyBody) return NO_REPLY;
        console.warn("Can't be read:", about, error); // never log the reply, because it has customers' data
        return unreadableReplyOutcome(about);
      }
    }),
    catchError(({ status }: HttpErrorResponse) => of(getHttpFailureOutcome(status, about))),
  );
}
