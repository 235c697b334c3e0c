import { noop } from '@/foundation/functions';
import { isLegacy, pageConsole } from '@/foundation/page';
import type { BridgeListener } from './bridge-event';
import { getHostBridge } from './host-bridge';
import { legacySubscribe, legacySupports, legacyUnsubscribe, sendLegacyBridge } from './legacy-path';
import { getLogText, isPrivateMessage } from './log-text';
import { Queue } from './send-queue';

/** The app cannot get ready without what these ask for, so they do not wait until it is. */
const passClosedGate = new Set(['ReadData', 'ReadDataV2', 'RefreshOauthToken']);

const pending = new Queue<{ name: string; args: unknown[] }>();
let isGateOpen = false;

/** Before the gate opens a message only waits, and its caller gets no result. */
export async function send(name: string, ...args: unknown[]): Promise<unknown> {
  if (!isGateOpen && !passClosedGate.has(name)) {
    pending.add({ name, args });
    return undefined;
  }
  return sendNow(name, args);
}

/** For messages whose answer nobody waits for: their failure has no one else to tell. */
export function sendUnawaited(name: string, ...args: unknown[]): void {
  send(name, ...args).catch((error: unknown) => pageConsole.error(`Bridge event failed: ${name}`, error));
}

/** Opens the gate: the app is ready, and the native side may hear from it. */
export function allowSending(firstName?: string): void {
  isGateOpen = true;
  if (firstName) sendUnawaited(firstName);
  pending.forEach(({ name, args }) => {
    sendUnawaited(name, ...args);
  });
}

export function permitSending(): void {
  isGateOpen = false;
}

export function supports(name: string): boolean {
  return isLegacy() ? legacySupports(name) : (getHostBridge()?.supports(name) ?? false);
}

export function supportsMethods(names: readonly string[]): boolean {
  return names.every(supports);
}

export function subscribe(listener: BridgeListener): void {
  if (isLegacy()) legacySubscribe(listener);
  else getHostBridge()?.subscribe(listener);
}

export function unsubscribe(listener: BridgeListener): void {
  if (isLegacy()) legacyUnsubscribe(listener);
  else getHostBridge()?.unsubscribe(listener);
}

async function sendNow(name: string, args: unknown[]): Promise<unknown> {
  const isMirrored = name !== 'SendLog';
  if (isMirrored) pageConsole.info(`Bridge event called: ${name}`, ...(isPrivateMessage(name) ? [] : [args]));

  if (isLegacy()) {
    if (isMirrored) sendAndForget(() => sendLegacyBridge('SendLog', getLogText(name, args)));
    return sendLegacyBridge(name, ...args);
  }
  const host = getHostBridge();
  if (isMirrored) sendAndForget(async () => host?.send('SendLog', getLogText(name, args)));
  // This path has room for one payload: several arguments travel as a list.
  return host?.send(name, args.length > 1 ? args : args[0]);
}

/** A log line that is lost must not hold up the message it tells of. */
function sendAndForget(sending: () => Promise<unknown>): void {
  sending().catch(noop);
}
