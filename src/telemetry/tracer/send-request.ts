import { hasKey, isNumber } from '@/foundation/guards';
import { muteTracerFeature } from './mutes';
import { TRACER_VERSION } from './page-record';

const FIRST_WAIT_MS = 10_000;
const MAX_WAIT_MS = 300_000;

export interface TracerRequest {
  /** The page is closing: nobody will be there for an answer. */
  isUnload: boolean;
  apiHost: string;
  path: string;
  query: Record<string, string>;
  /** Bytes, or a record that is sent as JSON. */
  data: Blob | Record<string, unknown>;
  /** Called when the service answered, whatever it said. */
  onEnd?: () => void;
  /** The service wants to be spared for so many milliseconds. */
  onMute: (ms: number) => void;
}

/** A host name; a path or a local address stands for a service on the developer's machine. */
function getOrigin(apiHost: string): string {
  return /^(?:\/|http:\/\/localhost(?:[:/]|$))/.test(apiHost) ? apiHost : `https://${apiHost}`;
}

function getAddress({ apiHost, path, query }: TracerRequest): string {
  const parameters = Object.entries({ ...query, sdkVersion: TRACER_VERSION })
    .filter(([, value]) => value)
    .map(([name, value]) => `${name}=${value}`);
  return `${getOrigin(apiHost)}${path}?${parameters.join('&')}`;
}

function getBody(data: TracerRequest['data']): Blob {
  if (data instanceof Blob) return new Blob([data], { type: 'application/octet-stream' });
  return new Blob([JSON.stringify(data)], { type: 'application/json;charset=utf-8' });
}

function followCommands(answer: unknown, onMute: TracerRequest['onMute']): void {
  if (!hasKey(answer, 'commands')) return;
  const { commands } = answer;
  if (hasKey(commands, 'globalShutdownMs') && isNumber(commands.globalShutdownMs)) {
    muteTracerFeature('all', commands.globalShutdownMs);
  }
  if (hasKey(commands, 'featureShutdownMs') && isNumber(commands.featureShutdownMs)) {
    onMute(commands.featureShutdownMs);
  }
}

/** Sends until the service has answered, and leaves the rest to the browser when the page closes. */
export function sendTracerRequest(request: TracerRequest): void {
  if (typeof window === 'undefined') return;
  const address = getAddress(request);
  const body = getBody(request.data);
  let running: XMLHttpRequest | null = null;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let waitMs = FIRST_WAIT_MS;

  function send(): void {
    const xhr = new XMLHttpRequest();
    running = xhr;
    xhr.open('POST', address);
    xhr.responseType = 'json';
    xhr.setRequestHeader('Content-Type', body.type);
    xhr.onload = () => finish(xhr.response);
    xhr.onabort = () => finish(null);
    xhr.onerror = repeat;
    xhr.ontimeout = repeat;
    xhr.send(body);
  }

  function repeat(): void {
    timer = setTimeout(send, waitMs);
    waitMs = Math.min(waitMs * 2, MAX_WAIT_MS);
  }

  function finish(answer: unknown): void {
    window.removeEventListener('beforeunload', leave);
    followCommands(answer, request.onMute);
    request.onEnd?.();
  }

  /** Gives the body to the browser, which outlives the page. */
  function leave(): void {
    // A body that is too large is refused. Then a request that runs already is the better chance.
    if (!navigator.sendBeacon?.(address, body)) {
      if (!running) send();
      return;
    }
    window.removeEventListener('beforeunload', leave);
    clearTimeout(timer);
    if (running) {
      // Nothing is to follow on this request: there may be no time for it.
      running.onabort = null;
      running.abort();
    }
  }

  if (request.isUnload) {
    leave();
    return;
  }
  window.addEventListener('beforeunload', leave);
  send();
}
