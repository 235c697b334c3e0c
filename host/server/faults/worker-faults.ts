import type { HostService } from '../host-context';
import type { Fault } from './faults';

/** What stands before the dedicated worker's script, and so hears each message before the script does. */
const preludes: Record<string, (value: unknown) => string> = {
  'worker-silent': () => 'addEventListener("message", (event) => event.stopImmediatePropagation());',
  /** Everything it posts leaves `value` ms later. */
  'worker-slow': (value) =>
    `{ const post = postMessage; postMessage = (message) => setTimeout(() => post(message), ${Number(value)}); }`,
  /** The method `value` fails. */
  'worker-throws': (value) =>
    `addEventListener("message", ({ data: { payload } }) => {
      if (payload?.method === ${JSON.stringify(String(value))}) payload.method += " (switched off)";
    });`,
};

function getPrelude({ kind, value }: Fault): string {
  return preludes[kind]?.(value) ?? '';
}

/** Lets fault switches spoil the dedicated worker. They are looked at when its script loads. */
export const workerFaults: HostService = {
  name: 'worker-faults',
  register(app, context) {
    app.use('/bundles/*', async (request, next) => {
      await next();
      if (!request.req.path.includes('/offline-worker.')) return;
      const fault = context
        .sessionOf(request)
        .faults.take({ request: [request.req.path] }, Object.keys(preludes));
      // Or the browser would never ask again, and no switch would show.
      request.res.headers.set('cache-control', 'no-store');
      if (!fault) return;
      request.res.headers.delete('content-length');
      request.res = new Response(`${getPrelude(fault)}\n${await request.res.text()}`);
    });
  },
};
