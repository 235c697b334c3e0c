/**
 * The native side of one web view. The server puts this script before the page's first one, in the phone and
 * in plain browser tabs alike.
 */
import type { BridgeListener } from '../../src/storage/bridge/bridge-event';
import { installBookingForm } from './booking-form';
import type { PhoneOfViews, ViewMessage } from './host-view';
import { inWriteOrder } from './in-write-order';
import { MessageReports, type Reply } from './message-reports';
import { onNextTurn } from './next-turn';
import { installOutsideLinks } from './outside-links';
import { installPhoneFonts } from './phone-fonts';
import { shorten } from './shorten';
import { installVisibility } from './visibility';

const { offered = [], answered = [], throwing = [] } = window.hostBridgeConfig ?? {};
// A window keeps its name over reloads, and the phone names its web views itself.
window.name ||= `tab-${Math.random().toString(36).slice(2, 8)}`;

const id = window.name;
const phone = findPhone();
const reports = new MessageReports(id, phone ? window.parent : window);
const listeners = new Set<BridgeListener>();

window.CalendarJsBridge = Object.fromEntries(
  offered.map((name) => [name, (...args: unknown[]) => void take(name, args, 'legacy')]),
);
window.ExternalRouter = {};

window.CalendarHostBridge = {
  send: (name, payload) => take(name, payload === undefined ? [] : [payload], 'current'),
  supports: (name) => offered.includes(name) || isAnswered(name),
  subscribe: (listener) => void listeners.add(listener),
  unsubscribe: (listener) => void listeners.delete(listener),
};

window.hostView = {
  id,
  // A record of the phone's window is no plain record in this one.
  deliver: (type, payload) => deliver(type, payload && JSON.parse(JSON.stringify(payload))),
  say: (name, ...args) => take(name, args, window.CalendarJsBridge ? 'legacy' : 'current'),
  callRouter(name, ...args) {
    const method = name.replace(/\(\)$/, '');
    note({ direction: 'in', name: method, args, path: 'legacy' });
    onNextTurn(() => window.ExternalRouter?.[method]?.(...(args as never[])));
  },
  setHidden: installVisibility(),
  settled: () => reports.settled(),
};

installPhoneFonts();
installBookingForm();
installOutsideLinks((...args) => {
  note({ direction: 'out', name: 'window.open', args, path: 'legacy' });
});

// A form that opens on a phone without a network knows it from the start.
if (phone) Object.defineProperty(navigator, 'onLine', { configurable: true, get: () => phone.isOnline() });

phone?.startDocument(id);

function take(name: string, args: unknown[], path: ViewMessage['path']): Promise<unknown> {
  if (throwing.includes(name)) throw new Error(`The native side failed in ${name}`);
  const message = { direction: 'out', name, args, path } as const;
  phone?.takeMessage(id, message);
  if (isAnswered(name))
    return inWriteOrder(message, () => reports.ask({ ...message, loadedAt: performance.timeOrigin })).then(
      hear,
    );
  reports.tell(message);
  return Promise.resolve();
}

function hear({ result, failure, events = [], isSilent }: Reply): unknown {
  if (isSilent) return new Promise(() => undefined);
  for (const event of events) deliver(event.type, event.payload);
  if (failure !== undefined) throw failure;
  return result;
}

function deliver(type: string, payload?: unknown): void {
  const path = window.CalendarJsBridge ? 'legacy' : 'current';
  note({ direction: 'in', name: type, args: payload === undefined ? [] : [payload], path });
  onNextTurn(() => {
    if (path === 'legacy') window.ExternalRouter?.[type]?.(payload as never);
    else for (const listener of listeners) listener({ type, payload });
  });
}

function note(message: ViewMessage): void {
  phone?.takeMessage(id, message);
  // The server only notes these. A whole stored cache, sent back to it, would hold up the page's start.
  reports.tell({ ...message, args: message.args.map(shorten) });
}

function isAnswered(name: string): boolean {
  return answered.some((known) => (known.endsWith('::') ? name.startsWith(known) : name === known));
}

function findPhone(): PhoneOfViews | undefined {
  try {
    return window.parent === window ? undefined : window.parent.hostPhone;
  } catch {
    // A page of somebody else shows the calendar in a frame.
    return undefined;
  }
}
