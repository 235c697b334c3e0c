/*
 * Puts two kinds of native bridge and a messenger bridge behind one interface, so that the SDK
 * need not know how an answer comes back. `createBridgeAdapter` picks the adapter. Two of them
 * take the answer from the call's own promise; the legacy one sends a string and waits for an
 * event with the same `reqId`. A bridge call that rejects becomes a failed outcome in all three.
 */
import { AttachesBridgeType } from '@/config';
import { createOpenPromise } from '@/foundation/async';
import { hasKey, isPlainObject } from '@/foundation/guards';
import type { Unsubscribe } from '@/foundation/state';
import { type BridgeListener, type nativeBridge, readBridgeEvent, type zuntalBridge } from '@/storage/bridge';
import { type AttachesOutcome, failWith, toBridgeFailure } from './attaches-outcome';

type NativeBridge = Pick<typeof nativeBridge, 'send' | 'subscribe' | 'unsubscribe'>;
type MessengerBridge = typeof zuntalBridge;
export type AttachesBridge = NativeBridge | MessengerBridge;

export interface AttachesRequest {
  reqId: string;
  [field: string]: unknown;
}

export interface AttachesBridgeAdapter {
  send(name: string, payload: AttachesRequest): Promise<AttachesOutcome>;
  subscribe(name: string, callback: (payload: unknown) => void): Promise<Unsubscribe>;
}

async function toOutcome(send: () => Promise<unknown>): Promise<AttachesOutcome> {
  try {
    // Called inside the `try`, so a throw before there is a promise is caught too.
    return { ok: true, result: await send() };
  } catch (error) {
    return toBridgeFailure(error);
  }
}

class MailCoreAttachesAdapter implements AttachesBridgeAdapter {
  constructor(protected readonly bridge: NativeBridge) {}

  send(name: string, payload: AttachesRequest): Promise<AttachesOutcome> {
    return toOutcome(() => this.bridge.send(name, payload));
  }

  async subscribe(name: string, callback: (payload: unknown) => void): Promise<Unsubscribe> {
    return this.listen(({ type, payload }) => {
      if (type === name) callback(payload);
    });
  }

  protected listen(listener: BridgeListener): Unsubscribe {
    // Kept in a constant because unsubscribing needs the very function that was subscribed.
    const unwrap: BridgeListener = (event) => listener(readBridgeEvent(event));
    this.bridge.subscribe(unwrap);
    return () => this.bridge.unsubscribe(unwrap);
  }
}

/**
 * The event's name has to match the request. For 'AttachmentsOpen', 'AttachmentsOpen_Reply' with a
 * truthy `ok` succeeds; the same event without it and 'AttachmentsOpen_Failure' fail with the
 * app's error; another name is a `bridge_error`.
 */
function readLegacyAnswer(name: string, type: string, answer: Record<string, unknown>): AttachesOutcome {
  if (type === `${name}_Reply` && answer.ok) return { ok: true, result: answer.result };
  if (type === `${name}_Reply` || type === `${name}_Failure`) return toBridgeFailure(answer.error);
  return failWith({
    code: 'bridge_error',
    reason: 'unsuportedEventName',
    cause: new Error(`Unsupported event name '${type}' was recieved from native`),
  });
}

/** This bridge's calls give nothing back: the answer is an event of its own. */
class LegacyAttachesAdapter extends MailCoreAttachesAdapter {
  override async send(name: string, request: AttachesRequest): Promise<AttachesOutcome> {
    const answer = createOpenPromise<AttachesOutcome>();
    // Listens before it sends, since the answer may arrive while the call is still pending. Events
    // with other ids are passed over, so requests can overlap.
    const stopListening = this.listen(({ type, payload }) => {
      if (isPlainObject(payload) && payload.reqId === request.reqId) {
        answer.resolve(readLegacyAnswer(name, type, payload));
      }
    });
    try {
      await this.bridge.send(name, JSON.stringify(request));
      return await answer.promise;
    } catch (cause) {
      return failWith({ code: 'bridge_error', cause });
    } finally {
      // Runs after an answer and after a failed call alike.
      stopListening();
    }
  }
}

class ZuntalAttachesAdapter implements AttachesBridgeAdapter {
  constructor(private readonly bridge: MessengerBridge) {}

  send(name: string, payload: AttachesRequest): Promise<AttachesOutcome> {
    return toOutcome(() => this.bridge.send(name, payload));
  }

  async subscribe(name: string, callback: (payload: unknown) => void): Promise<Unsubscribe> {
    return (await this.bridge.subscribe(name, callback)).unsubscribe;
  }
}

/**
 * The two shapes are told apart by this method: the messenger bridge returns an `unsubscribe` with
 * each subscription instead.
 */
function isNativeBridge(bridge: AttachesBridge): bridge is NativeBridge {
  return hasKey(bridge, 'unsubscribe');
}

export function createBridgeAdapter(type: string, bridge: AttachesBridge): AttachesBridgeAdapter {
  // Type and shape have to agree; a known type with the other kind of bridge also ends in the
  // error below.
  if (isNativeBridge(bridge)) {
    if (type === AttachesBridgeType.MAIL_CORE) return new MailCoreAttachesAdapter(bridge);
    if (type === AttachesBridgeType.MAIL_CORE_LEGACY) return new LegacyAttachesAdapter(bridge);
  } else if (type === AttachesBridgeType.ZUNTAL) {
    return new ZuntalAttachesAdapter(bridge);
  }
  throw new Error(`${type} is unsupported bridge`);
}
