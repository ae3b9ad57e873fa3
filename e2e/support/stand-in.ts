import { APIRequestContext, expect } from '@playwright/test';
import type { Failure, SeenRequest } from '../../stand-in/test-controls';

/** The test calls of the stand-in back end (stand-in/README.md). */
export class StandIn {
  /** Paths ordered to fail: what the browser reports about them is no fault of the app. */
  readonly failing: string[] = [];

  constructor(private readonly request: APIRequestContext) {}

  async reset(): Promise<void> {
    await this.post('reset');
  }

  /** Lets the next request of a path fail or come late. */
  async fail(failure: Failure): Promise<void> {
    this.failing.push(failure.path);
    await this.post('fail', failure);
  }

  /** The requests that came, those with this path and text. */
  async requests(path = '', text = ''): Promise<SeenRequest[]> {
    const reply = await this.request.get('/api/_test/requests', { params: { path, with: text } });
    return (await reply.json()) as SeenRequest[];
  }

  private async post(call: string, data: object = {}): Promise<unknown> {
    const reply = await this.request.post(`/api/_test/${call}`, { data });
    expect(reply, await reply.text()).toBeOK();
    return reply.json();
  }
}
