import type { Detail, Sender } from './inbox';
import type { LoginMode } from './login-options';
import type { SdkContext } from './sdk-context';

type Handler = (detail: Detail) => void;

/** Who is at the other end: a frame, a window, or a window that is reached through another port. */
type Peer = HTMLIFrameElement | { getWindow: () => Window | null } | { proxy: Port };

/** The page's end of a conversation with one frame or window of the provider. */
export class Port implements Sender {
  readonly id: number;
  private peer: Peer | undefined;
  private readonly handlers = new Map<string, Set<Handler>>();
  private readonly states = new Set<unknown>();
  private readonly stopHearing: () => void;

  constructor(
    private readonly context: SdkContext,
    peer: Peer,
    private readonly onClose?: () => void,
  ) {
    this.id = context.provider.takeId();
    this.peer = peer;
    this.stopHearing = context.inbox.expect(this.id, this);
    context.provider.log.info(`[port] created: ${this.id}, iframe: ${peer instanceof HTMLIFrameElement}`);
  }

  /** The login page that will answer to this port. */
  getLoginUrl(login: { mode: LoginMode; email?: string; isEmbedded?: boolean }): string {
    const { url, state } = this.context.provider.describeLogin(this.id, login);
    this.states.add(state);
    return url;
  }

  hasState(state: unknown): boolean {
    return this.states.has(state);
  }

  /** A button's frame opens the login window by itself, and that may answer the page directly. */
  isSource(source: MessageEventSource): boolean {
    const peerWindow = this.getWindow();
    return (
      peerWindow !== null && (source === peerWindow || ('opener' in source && source.opener === peerWindow))
    );
  }

  send(type: string, detail: unknown = {}): void {
    const { log, host } = this.context.provider;
    log.info(`[port] send: ${type}, detail:`, detail);
    const text = JSON.stringify({ cid: this.id, type, detail });
    try {
      if (this.peer && 'proxy' in this.peer) this.peer.proxy.send('login:proxy', text);
      else this.getWindow()?.postMessage(text, host);
    } catch {
      // A window that has gone needs no message.
    }
  }

  /** As if the other end had sent it. */
  simulate(type: string, detail: Detail = {}): void {
    setTimeout(() => this.deliver(type, detail));
  }

  on(type: string, handler: Handler, once = false): this {
    const handlers = this.handlers.get(type) ?? new Set();
    const runOnce: Handler = (detail) => {
      handlers.delete(runOnce);
      handler(detail);
    };
    this.handlers.set(type, handlers.add(once ? runOnce : handler));
    return this;
  }

  off(type: string, handler: Handler): void {
    this.handlers.get(type)?.delete(handler);
  }

  deliver(type: string, detail: Detail): void {
    for (const handler of [...(this.handlers.get(type) ?? [])])
      this.context.provider.log.guard(handler, detail);
  }

  close(): void {
    if (!this.peer) return;
    this.send('login:close');
    if (this.peer instanceof HTMLIFrameElement) this.peer.remove();
    this.handlers.clear();
    this.stopHearing();
    this.onClose?.();
    this.peer = undefined;
  }

  private getWindow(): Window | null {
    const { peer } = this;
    if (!peer) return null;
    if (peer instanceof HTMLIFrameElement) return peer.contentWindow;
    return 'proxy' in peer ? peer.proxy.getWindow() : peer.getWindow();
  }
}
