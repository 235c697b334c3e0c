import type { Context } from 'hono';
import type { HostService } from '../server/host-context';
import { drawAvatar } from './draw-avatar';

/** Built into the server, so that a request can only name one of them and never a file of the machine. */
const drawings = import.meta.glob<string>('./files/**/*.svg', {
  query: '?raw',
  import: 'default',
  eager: true,
});

function sendSvg(request: Context, svg: string | undefined): Response | Promise<Response> {
  if (!svg) return request.notFound();
  // Without a character set: the page compares the whole type.
  return request.body(svg, 200, { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=3600' });
}

/** Whatever form the page asks for, it gets the drawing of that name. */
function findDrawing(path: string): string | undefined {
  return drawings[`./files/${path.replace(/^\/+/, '').replace(/\.[\w.]+$/, '')}.svg`];
}

/** People's portraits, and the pictures of `files/`. */
export const pictureService: HostService = {
  name: 'pictures',
  register(app) {
    app.get('/host/avatars/pic', (request) => sendSvg(request, drawAvatar(request.req.query('email') ?? '')));
    app.get('/host/img/:path{.+}', (request) => sendSvg(request, findDrawing(request.req.param('path'))));
    app.get('/host/static/hb/:host/static/:path{.+}', (request) =>
      sendSvg(request, findDrawing(`static/${request.req.param('path')}`)),
    );
  },
};
