import { hasKey, isFunction } from '@/foundation/guards';
import { getGlobalVexorSync as findVexor, type VexorClient, type VexorParams } from '@/foundation/page';

/** How a script reaches the radar that runs before the client, or without it. */

const pollDelayMs = 100;

type Callback = (vexor: VexorClient) => void;
export type SendArguments = [name: string | string[], params?: VexorParams, analytics?: boolean | string];

let known: VexorClient | null = null;
let waiting: Callback[] = [];

/** The first client that was found stays. */
function getGlobalVexorSync(): VexorClient | null {
  known ??= findVexor();
  return known;
}

function poll(): void {
  const vexor = getGlobalVexorSync();
  if (!vexor) {
    setTimeout(poll, pollDelayMs);
    return;
  }
  const callbacks = waiting;
  waiting = [];
  for (const callback of callbacks) callback(vexor);
}

/** Calls back as soon as there is a client. */
function getGlobalVexor(callback: Callback): void {
  const vexor = getGlobalVexorSync();
  if (vexor) {
    callback(vexor);
    return;
  }
  waiting.push(callback);
  if (waiting.length === 1) setTimeout(poll, pollDelayMs);
}

/** Keeps what is sent until there is a client. `transform` may then still change it, and the client, too. */
export function createVexorQueue(
  transform: (vexor: VexorClient, held: SendArguments[]) => VexorClient = (vexor) => vexor,
): Pick<VexorClient, 'send'> {
  const held: SendArguments[] = [];
  let target: VexorClient | undefined;
  getGlobalVexor((vexor) => {
    target = transform(vexor, held);
    for (const call of held.splice(0)) target.send(...call);
  });
  return {
    send(...call) {
      if (target) target.send(...call);
      else held.push(call);
    },
  };
}

interface ReadableConfig {
  radarPrefix?: string;
  defaultParams?: { p?: string; email?: string };
}

/** What a client says of itself; other makers' clients may say nothing. */
export function getVexorConfig(vexor: VexorClient | null): ReadableConfig {
  const config = hasKey(vexor, 'getConfig') && isFunction(vexor.getConfig) ? vexor.getConfig() : undefined;
  return Object(config);
}
