import type { MiddlewareHandler } from 'hono';

const LOOPBACK = /^(?:(?:[\w-]+\.)*localhost|127\.0\.0\.1|\[::1\])$/;
const OWN_CONTROLS = /^\/host\/(?:control|bridge)\//;

/**
 * The server listens on this machine only, but every page in the browser of whoever started it can send it requests:
 * from an origin of its own, or under a name of its own that it has pointed here.
 */
export const refuseStrangers: MiddlewareHandler = async (request, next) => {
  const { hostname, origin } = new URL(request.req.url);
  if (!LOOPBACK.test(hostname)) return request.text('This server answers as localhost only', 403);
  const sender = request.req.header('origin');
  if (sender !== undefined && sender !== origin && OWN_CONTROLS.test(request.req.path)) {
    return request.text('Only the phone may work its switches', 403);
  }
  return next();
};
