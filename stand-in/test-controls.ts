/** Lets tests make the next requests fail, and read the requests that have arrived. */

export interface Failure {
  /** Path of the requests that fail, such as "/api/duz/common/LookupService/SearchState". */
  path: string;
  /** How the request fails. By default, it succeeds, but its reply is delayed by `late`. */
  how?: 'no answer' | 'status 500' | 'empty' | 'malformed';
  /** Milliseconds by which the reply is delayed. */
  late?: number;
  /** Number of requests that fail. By default, 1. */
  times?: number;
}

export interface SeenRequest {
  method: string;
  path: string;
  query: string;
  body: string;
}

const MOST_KEPT = 500;
let failures: Failure[] = [];
let seen: SeenRequest[] = [];

export function order(failure: Failure): void {
  failures.push({ times: 1, ...failure });
}

export function failureFor(path: string): Failure | undefined {
  const failure = failures.find((one) => one.path === path && one.times! > 0);
  if (failure) failure.times!--;
  return failure;
}

export function remember(request: SeenRequest): void {
  seen = [...seen.slice(1 - MOST_KEPT), request];
}

export function requests(path = '', content = ''): SeenRequest[] {
  return seen.filter(
    (request) => request.path.startsWith(path) && (request.query + request.body).includes(content),
  );
}

export function forget(): void {
  failures = [];
  seen = [];
}
