import type { Context } from 'hono';
import { cors } from 'hono/cors';
import type { HostService, HostSession } from '../server/host-context';
import { readBearerToken } from '../server/tokens';
import { readAmpToken } from './api/amp-token';
import { executeOperation, type OperationRequest } from './api/execute-operation';
import { apiPath, openCall } from './api/open-call';
import { publicOperations } from './api/public-resolvers';
import { serveCalendarControl } from './control-routes';
import { serveLinks } from './link-routes';
import { serveIntranetBooking } from './rooms/serve-intranet-booking';
import { serveRooms } from './rooms/serve-rooms';
import { Worlds } from './worlds';

/** Clients of the API may run on pages of other origins. */
const answerHeaders = {
  'access-control-allow-origin': '*',
  'access-control-expose-headers': 'x-request-id, x-host, x-challenge',
  'x-host': 'host',
};
const allowOthers = cors({
  origin: '*',
  allowHeaders: [
    'authorization',
    'content-type',
    'x-email',
    'x-request-id',
    'x-last-mutation-age',
    'x-offline-calendar-request',
    'solution429',
  ],
});

/**
 * The calendar's own server: many people, their calendars, and what they tell each other.
 *
 * Faults of its own, beside those of every request:
 * - "refused-token": the token counts as refused, by the status `value` or, when that is "no_auth", by that message
 * - "no-account": the user is unknown until one is created; "no-user": there is no user in the answer
 * - "expired-links": links through the server last `value` seconds, which may lie in the past
 * - "same-updated-at": a change leaves no trace in the times of the events
 */
export const calendarService: HostService = {
  name: 'calendar',
  register(app, context) {
    const worlds = new Worlds();
    context.onReset((session) => worlds.forget(session));

    app.options(apiPath, allowOthers);
    app.post(apiPath, async (request) => {
      for (const [name, value] of Object.entries(answerHeaders)) request.header(name, value);
      const session = context.sessionOf(request);
      const operation = await request.req.json<OperationRequest>().catch(() => null);
      if (typeof operation?.query !== 'string')
        return request.json({ errors: [{ message: 'no query' }] }, 400);
      const ampToken = request.req.query('ampToken');
      const isPublic = publicOperations.includes(operation.operationName ?? '');
      const refusal = !isPublic && ampToken === undefined && refuseToken(request, session, operation);
      if (refusal) return refusal;

      const requestId = request.req.header('x-request-id');
      const email = readAmpToken(ampToken ?? '')?.email ?? (request.req.header('x-email') || session.email);
      const call = await openCall(worlds, session, {
        email,
        operation,
        origin: new URL(request.req.url).origin,
      });
      const answer = await executeOperation({ ...call, requestId, ampToken, isPublic }, operation);
      if (requestId) request.header('x-request-id', requestId);
      const body = Buffer.from(JSON.stringify(answer));
      return request.body(body, 200, {
        'content-type': 'application/json',
        'content-length': String(body.byteLength),
      });
    });
    serveCalendarControl(app, context, worlds);
    serveRooms(app, context, worlds);
    serveIntranetBooking(app, context, worlds);
    serveLinks(app, context, worlds);
  },
};

/** Nothing for a token that is good. */
function refuseToken(
  request: Context,
  { faults, tokens }: HostSession,
  { operationName }: OperationRequest,
): Response | null {
  const fault = faults.take({ request: [operationName ?? '', apiPath] }, ['refused-token']);
  if (!fault && tokens.accepts(readBearerToken(request))) return null;
  if (fault?.value === 'no_auth') {
    return request.json({
      data: null,
      errors: [{ message: 'no_auth', extensions: { type: 'unauthorized' } }],
    });
  }
  const status = fault?.value === 401 ? 401 : 403;
  return request.json(
    { errors: [{ message: 'token_invalid', extensions: { type: 'unauthorized' } }] },
    status,
  );
}
