import { APIRequestContext, expect } from '@playwright/test';
import type { SampleOrder } from '../../stand-in/test-calls';
import type { Failure, SeenRequest } from '../../stand-in/test-controls';

export type { Failure, SampleOrder };

/** What a screen needs to open by itself: the record of its page model, and page model `auth`. */
export interface SampleQuote {
  quoteId: string;
  record: Record<string, unknown>;
  auth: object;
}

/** The test calls of the stand-in back end (stand-in/README.md). */
export class StandIn {
  /** Paths ordered to fail: what the browser reports about them is no fault of the app. */
  readonly failing: string[] = [];

  constructor(private readonly request: APIRequestContext) {}

  async reset(): Promise<void> {
    await this.post('reset');
  }

  /** Makes a quote that has come as far as told: `{ product: 'Devazu', state: 'proposer' }`. */
  async quote(order: SampleOrder): Promise<SampleQuote> {
    return (await this.post('quote', order)) as SampleQuote;
  }

  /** The one-time code last sent to the customer of a quote. */
  async code(quoteId: string): Promise<string> {
    return ((await this.get('code', { quoteId })) as { code: string }).code;
  }

  /** Lets the next request of a path fail or come late. */
  async fail(failure: Failure): Promise<void> {
    this.failing.push(failure.path);
    await this.post('fail', failure);
  }

  /** The requests that came, those with this path and text. */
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
