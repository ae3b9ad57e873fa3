import { createServer, IncomingMessage, Server, ServerResponse } from 'node:http';
import { AddressInfo } from 'node:net';
import { failureFor, remember } from './test-controls';

export type Json = Record<string, unknown>;

export interface Call<B = Json> {
  body: B;
  query: Record<string, string>;
  headers: Record<string, string | undefined>;
  /** Origins at which the app may be running. Redirects to any other origin are refused. */
  origins: string[];
}

/** Handles a request. Returns a `Page`, a `Redirect`, or data to send as JSON. */
export type Answer<B = Json> = (call: Call<B>) => unknown;

/**
 * Request handlers by method and path, such as 'POST /api/…'. If a path ends with "*", its last
 * part can be anything.
 */
export type Routes = Record<string, Answer<never>>;

export class Page {
  constructor(readonly html: string) {}
}

export class Redirect {
  constructor(readonly address: string) {}
}

export class Refusal extends Error {
  constructor(
    message: string,
    readonly code = '',
    /** Error messages by the name of the wrong field. */
    readonly faults?: Record<string, string>,
  ) {
    super(message);
  }
}

/**
 * Returns a handler that calls `answer`, and replies with `form(refusal)` if `answer` throws a
 * `Refusal`. Each service has its own format for error messages.
 */
export function refusing<B>(form: (refusal: Refusal) => unknown, answer: Answer<B>): Answer<B> {
  return (call) => {
    try {
      return answer(call);
    } catch (problem) {
      if (problem instanceof Refusal) return form(problem);
      throw problem;
    }
  };
}

/** Returns `from`, or throws a `Refusal` if one of the fields in `names` is missing or empty. */
export function need<B extends object>(from: B | undefined, ...names: (keyof B & string)[]): B {
  const missing = names.filter((name) => [undefined, null, ''].includes(from?.[name] as string));
  if (missing.length) throw new Refusal(`Required: ${missing.join(', ')}`);
  return from!;
}

/**
 * Throws a `Refusal` if one of the conditions in `faults` is true. The keys of `faults` are the
 * error messages.
 */
export function refuse(faults: Record<string, unknown>, code?: string): void {
  const found = Object.keys(faults).find((fault) => faults[fault]);
  if (found) throw new Refusal(found, code);
}

/**
 * Throws a `Refusal` if a field is wrong, with the error messages of all wrong fields. `faults` has
 * a condition and an error message for each field.
 */
export function refuseAll(faults: Record<string, readonly [found: unknown, text: string]>): void {
  const found = Object.entries(faults)
    .filter(([, [isWrong]]) => isWrong)
    .map(([field, [, text]]) => [field, text]);
  if (found.length) throw new Refusal(found[0][1], '', Object.fromEntries(found));
}

export async function serve(
  routes: Routes,
  port: number,
): Promise<{ server: Server; url: string }> {
  const server = createServer((request, response) => {
    // `handle` fails if the browser cancels the request, for example because the user leaves the
    // page.
    handle(routes, request, response).catch(() => request.destroy());
  });
  await new Promise<void>((ready) => server.listen(port, '127.0.0.1', ready));
  return { server, url: `http://127.0.0.1:${(server.address() as AddressInfo).port}` };
}

async function handle(routes: Routes, request: IncomingMessage, response: ServerResponse) {
  const address = new URL(request.url!, 'http://127.0.0.1');
  const path = address.pathname.replace(/\/{2,}/g, '/');
  const route = `${request.method} ${path}`;
  const text = await read(request);

  if (!path.startsWith('/api/_test/')) {
    remember({ method: request.method!, path, query: address.search, body: text });
    const failure = failureFor(path);
    if (failure?.late) await new Promise((done) => setTimeout(done, failure.late));
    if (failure?.how === 'no answer') return void request.socket.destroy();
    if (failure?.how === 'status 500') return send(response, 500, 'Out of order');
    if (failure?.how === 'empty') return send(response, 200, '');
    if (failure?.how === 'malformed') return send(response, 200, '{"PREMIUMDETAILS": {', JSON_TYPE);
  }

  const answer = (routes[route] ?? routes[route.replace(/[^/]*$/, '*')]) as Answer | undefined;
  if (!answer) {
    // Print only the route, because bodies, headers and queries contain passwords and keys.
    console.log(`404 ${route}`);
    return send(response, 404, 'Unknown address');
  }
  try {
    const reply = await answer({
      body: parse(text, request.headers['content-type']),
      query: Object.fromEntries(address.searchParams),
      headers: request.headers as Call['headers'],
      origins: originsOf(request),
    });
    if (reply instanceof Page) return send(response, 200, reply.html, 'text/html; charset=utf-8');
    if (reply instanceof Redirect) {
      return void response.writeHead(303, { Location: reply.address }).end();
    }
    send(response, 200, JSON.stringify(reply), JSON_TYPE);
  } catch (problem) {
    if (problem instanceof Refusal) {
      return send(response, 400, JSON.stringify({ message: problem.message }), JSON_TYPE);
    }
    console.log(`500 ${route}`, problem);
    send(response, 500, 'Out of order');
  }
}

const JSON_TYPE = 'application/json; charset=utf-8';

function send(response: ServerResponse, status: number, text: string, type = 'text/plain') {
  response.writeHead(status, { 'Content-Type': type }).end(text);
}

async function read(request: IncomingMessage): Promise<string> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk as Buffer);
  return Buffer.concat(chunks).toString('utf8');
}

function parse(text: string, type = ''): Json {
  if (type.startsWith('application/x-www-form-urlencoded')) {
    const fields = [...new URLSearchParams(text)];
    const form = Object.fromEntries(fields);
    if (Object.keys(form).length < fields.length) throw new Refusal('A field is sent twice');
    return form;
  }
  if (!text) return {};
  try {
    const body: unknown = JSON.parse(text);
    if (body && typeof body === 'object') return body as Json;
  } catch {
    // Invalid JSON is refused below.
  }
  throw new Refusal('The body is not a JSON object');
}

/**
 * Returns the origins at which the app may be running. They are in the headers, because the dev
 * server forwards the app's requests.
 */
function originsOf({ headers }: IncomingMessage): string[] {
  const host = headers['x-forwarded-host'] ?? headers.host;
  return [headers.origin, headers.referer, `http://${host}`]
    .filter((address) => address && URL.canParse(address))
    .map((address) => new URL(address!))
    .filter(({ hostname }) => ['127.0.0.1', 'localhost'].includes(hostname))
    .map(({ origin }) => origin);
}
