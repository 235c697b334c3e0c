import { isNumber, isPlainObject, isString } from '@/foundation/guards';
import { safeJsonParse } from '@/foundation/plain-data';
import type { Account } from './account';
import { AUTH_CONNECTED, AUTH_NOT_AUTHORIZED, AUTH_UNKNOWN } from './constants';
import type { Provider } from './provider';

export type Detail = Readonly<Record<string, unknown>>;

/** A frame or window of the provider that this page has opened, and so is willing to hear. */
export interface Sender {
  isSource(source: MessageEventSource): boolean;
  /** Whether it was sent to the provider with this `state`. */
  hasState(state: unknown): boolean;
  deliver?(type: string, detail: Detail): void;
}

const STATUSES = [AUTH_CONNECTED, AUTH_NOT_AUTHORIZED, AUTH_UNKNOWN] as const;

/** Takes the provider's messages, and only those that answer something that this page has asked. */
export class Inbox {
  private readonly senders = new Map<number, Sender>();

  constructor(
    private readonly provider: Provider,
    private readonly account: Account,
  ) {}

  listen(): void {
    window.addEventListener('message', (event) => this.provider.log.guard(() => this.receive(event)));
  }

  /** Gives the way to stop hearing it. */
  expect(cid: number, sender: Sender): () => void {
    this.senders.set(cid, sender);
    return () => this.senders.delete(cid);
  }

  private receive({ data, origin, source }: MessageEvent<unknown>): void {
    if (!data || origin !== this.provider.host) return;
    const { log } = this.provider;
    // The parser's own error would quote the text, and with it a token.
    const message: unknown = isString(data) ? safeJsonParse(data, null) : null;
    if (!isPlainObject(message) || !isString(message.type)) throw new SyntaxError('Unreadable message');
    const { cid, type } = message;
    const detail = isPlainObject(message.detail) ? message.detail : {};
    // First of all: the message may repeat its token, in an address for one.
    if (isString(detail.access_token) && detail.access_token) log.keepSecret(detail.access_token);
    log.info('message', message);

    const sender = isNumber(cid) || isString(cid) ? this.senders.get(Number(cid)) : undefined;
    // The id comes out of the `state`. A provider need not repeat the whole of it, but if it does, it must be ours.
    if (!source || !sender?.isSource(source) || ('state' in detail && !sender.hasState(detail.state))) {
      log.warn('Unexpected message ignored:', type);
      return;
    }
    sender.deliver?.(type, detail);
    this.updateAccount(type, detail);
  }

  private updateAccount(type: string, { status, access_token: token }: Detail): void {
    if (type === 'load') {
      this.account.status = STATUSES.find((known) => known === status) ?? AUTH_UNKNOWN;
      this.provider.count(`message_load_auth_status_${status}`);
    } else if (type === 'auth') {
      this.provider.count(`message_auth_status_${status}`);
      this.account.takeToken(isString(token) && token ? token : null);
    }
  }
}
