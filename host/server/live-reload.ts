import type { Hono } from 'hono';
import { streamSSE } from 'hono/streaming';

const path = '/host/control/server-life';
/** Web views inside the phone go with it. */
const script = `<script>if (window === top) {
  let opened = 0;
  new EventSource('${path}').onopen = () => opened++ && location.reload();
}</script>`;

/** `npm run dev` starts the server anew after each build: a page that finds it again loads again. */
export function serveLiveReload(app: Hono): void {
  app.get(path, (request) =>
    streamSSE(request, async (stream) => {
      await stream.writeSSE({ data: '', retry: 300 });
      await new Promise<void>((resolve) => stream.onAbort(resolve));
    }),
  );
  app.use(async (request, next) => {
    await next();
    if (!request.res.headers.get('content-type')?.startsWith('text/html')) return;
    request.res.headers.delete('content-length');
    request.res = new Response((await request.res.text()) + script, request.res);
  });
}
