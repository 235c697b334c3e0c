import type { Page, Request, Route } from '@playwright/test';
import { isServicePath } from '../../host/server/service-paths';

export type TroubleKind = 'held' | 'lost' | 'refused';

/** Every service at once, though the native app still answers. */
export const NETWORK = 'the network';

const BRIDGE = '/host/bridge/answers';
const ownPath = /^\/host\/(bridge|control)\b/;

/** A GraphQL operation, a call of the native app with what it asks for, or a path; nothing for the page's own files. */
function getName(request: Request): string | undefined {
  const { pathname, search } = new URL(request.url());
  if (pathname === BRIDGE) {
    const { name, args } = request.postDataJSON().message;
    const [key = ''] = /^[\w.@-]+$/.exec(args[0] ?? '') ?? [];
    return key.replace(/[\w-]+@[a-z.]+/, 'EMAIL') || name;
  }
  if (ownPath.test(pathname) || !isServicePath(pathname, search)) return undefined;
  const operation = pathname.endsWith('/graphql') && request.postDataJSON()?.operationName;
  // Of many pictures one is enough.
  return operation || pathname.replace(/[^/]+\.\w+$/, '*');
}

/** Knows what a page asks for, and can trouble one of the things. */
export class RequestTrouble {
  /** By name, whether it changes something. */
  readonly seen = new Map<string, boolean>();
  hits = 0;
  private readonly open = new Set<Request>();
  private readonly held = new Set<Request>();
  private current: { name: string; kind: TroubleKind; over: Promise<void>; end: () => void } | undefined;

  async watch(page: Page): Promise<void> {
    const close = (request: Request) => {
      this.open.delete(request);
      this.held.delete(request);
    };
    page.on('request', (request) => {
      // What a document still waits for ends with it.
      if (request.isNavigationRequest()) this.open.clear();
      this.open.add(request);
    });
    page.on('requestfinished', close);
    page.on('requestfailed', close);
    await page.route(/\/(host|api|graphql|cgi-bin|intranet|confroom|srv-st)\b/, (route) =>
      this.take(route).catch(() => undefined),
    );
  }

  /** Whether an answer is on its way that nobody holds up. */
  isBusy(): boolean {
    return this.open.size > 0;
  }

  begin(name: string, kind: TroubleKind): void {
    let end!: () => void;
    const over = new Promise<void>((resolve) => {
      end = resolve;
    });
    this.current = { name, kind, over, end };
  }

  end(): void {
    this.current?.end();
    this.current = undefined;
  }

  private async take(route: Route): Promise<void> {
    const request = route.request();
    const name = getName(request);
    if (name) this.seen.set(name, /"query":"mutation/.test(request.postData() ?? ''));
    const { current } = this;
    const isNative = request.url().includes(BRIDGE);
    const isMeant = name && (current?.name === name || (current?.name === NETWORK && !isNative));
    if (!current || !isMeant) return route.continue();

    this.hits += 1;
    if (current.kind === 'held') {
      this.open.delete(request);
      this.held.add(request);
      await current.over;
      // The page may have given it up.
      if (this.held.delete(request)) this.open.add(request);
      return route.continue();
    }
    if (current.kind === 'lost' && current.name !== NETWORK) await route.fetch();
    // The native app does not refuse: it is silent.
    if (current.kind === 'refused' && !isNative) return route.fulfill({ status: 500, json: {} });
    return route.abort();
  }
}
