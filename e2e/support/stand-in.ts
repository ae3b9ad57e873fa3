import { APIRequestContext, expect } from '@playwright/test';
import type { SampleOrder } from '../../stand-in/test-calls';
import type { Failure, SeenRequest } from '../../stand-in/test-controls';

export type { Failure, SampleOrder };

/**
 * A quote in the stand-in, with the record and the page model `auth` that a screen needs to open.
 */
export interface SampleQuote {
  quoteId: string;
  record: Record<string, unknown>;
  auth: object;
}

/** Controls the stand-in back end. See stand-in/README.md. */
export class StandIn {
  /** Paths whose requests fail on purpose. The tests ignore the browser's errors about them. */
  readonly failing: string[] = [];

  constructor(private readonly request: APIRequestContext) {}

  async reset(): Promise<void> {
    await this.post('reset');
  }

  /** Creates a sample quote: `{ product: 'Devazu', state: 'proposer' }`. */
  async quote(order: SampleOrder): Promise<SampleQuote> {
    return (await this.post('quote', order)) as SampleQuote;
  }

  /** Returns the latest one-time code for the customer of a quote. */
  async code(quoteId: string): Promise<string> {
    return ((await this.get('code', { quoteId })) as { code: string }).code;
  }

  /** Makes the next request to a path fail, or delays its reply. */
  async fail(failure: Failure): Promise<void> {
    this.failing.push(failure.path);
    await this.post('fail', failure);
  }

  /** Returns the requests so far whose path starts with `path` and that contain `text`. */
  async requests(path = '', text = ''): Promise<SeenRequest[]> {
    return (await this.get('requests', { path, with: text })) as SeenRequest[];
  }

  private async get(call: string, params: Record<string, string>): Promise<unknown> {
    const reply = await this.request.get(`/api/_test/${call}`, { params });
    await expect(reply).toBeOK();
    return reply.json();
  }

  private async post(call: string, data: object = {}): Promise<unknown> {
    const reply = await this.request.post(`/api/_test/${call}`, { data });
    await expect(reply).toBeOK();
    return reply.json();
  }
}
