import type { Page, Request } from '@playwright/test';

/** One request may lead to the next. */
const QUIET_MS = 2000;
/** A page sends some failed requests again, after a pause of up to three seconds. */
const RETRY_MS = 4000;
/** The end of a request is not always told when its web view has gone. */
const FORGOTTEN_MS = 25_000;

/** Knows whether the page and its web views still talk to the calendar's server. */
export class Traffic {
  private readonly open = new Map<Request, number>();
  private lastMs = 0;
  private lastFailureMs = 0;
  /** When the server has last done what an operation asks. */
  private readonly successes = new Map<string, number>();

  constructor(private readonly page: Page) {
    const end = (request: Request) => {
      if (this.open.delete(request)) this.lastMs = Date.now();
    };
    page.on('request', (request) => {
      if (!request.url().endsWith('/calendar/graphql')) return;
      this.lastMs = Date.now();
      this.open.set(request, this.lastMs);
    });
    page.on('requestfinished', (request) => {
      if (this.open.has(request)) this.noteSuccess(request).catch(() => undefined);
      end(request);
    });
    page.on('requestfailed', (request) => {
      if (this.open.has(request)) this.lastFailureMs = Date.now();
      end(request);
    });
    page.on('response', (response) => {
      if (this.open.has(response.request()) && !response.ok()) this.lastFailureMs = Date.now();
    });
  }

  private async noteSuccess(request: Request): Promise<void> {
    const response = await request.response();
    const answer = await response?.json();
    if (answer && !answer.errors) this.successes.set(request.postDataJSON().operationName, Date.now());
  }

  hasDone(operationName: string, since: number): boolean {
    return (this.successes.get(operationName) ?? 0) >= since;
  }

  isQuiet(): boolean {
    return (
      Date.now() > this.lastMs + QUIET_MS &&
      Date.now() > this.lastFailureMs + RETRY_MS &&
      [...this.open.values()].every((since) => Date.now() > since + FORGOTTEN_MS)
    );
  }

  async waitForQuiet(): Promise<void> {
    while (!this.isQuiet()) await this.page.waitForTimeout(100);
  }
}
