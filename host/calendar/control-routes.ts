import type { Hono } from 'hono';
import { isString } from '@/foundation/guards';
import type { HostContext } from '../server/host-context';
import { readBody } from '../server/read-body';
import { executeOperation, type OperationRequest } from './api/execute-operation';
import { openCall } from './api/open-call';
import { playPart } from './other-client';
import type { SeedOptions } from './seed/seed-world';
import type { Worlds } from './worlds';

/** What tests and the phone's panel see of the calendar server, and do to it behind the page's back. */
export function serveCalendarControl(app: Hono, context: HostContext, worlds: Worlds): void {
  /** For other clients of the API, which have no phone to give them one. */
  app.post('/host/control/token', (request) => {
    const { email, tokens } = context.sessionOf(request);
    return request.json({ token: tokens.issue(), email });
  });

  /** Everybody's calendars and events as the server holds them, or those of one "email". */
  app.get('/host/control/calendar', async (request) => {
    const world = await worlds.of(context.sessionOf(request));
    const asked = request.req.query('email');
    const emails = world.getEmails().filter((email) => !asked || email === asked);
    const people = await Promise.all(
      emails.map(async (email) => {
        const { calendarDb } = (await world.openAccount(email)).backend;
        const [calendars, events] = [calendarDb.use('calendar').find(), calendarDb.use('event').find()];
        return [email, { calendars: await calendars, events: await events }] as const;
      }),
    );
    return request.json(Object.fromEntries(people));
  });

  app.post('/host/control/calendar/seed', async (request) => {
    await worlds.reseed(context.sessionOf(request), await readBody<Partial<SeedOptions>>(request));
    return request.json({});
  });

  /** Runs an operation for somebody else, or for the user on another device. */
  app.post('/host/control/calendar/as/:email', async (request) => {
    const operation = await readBody<OperationRequest>(request, { query: isString });
    const options = { email: request.req.param('email'), operation, origin: new URL(request.req.url).origin };
    const call = await openCall(worlds, context.sessionOf(request), options);
    return request.json(await executeOperation(call, operation));
  });

  /** The same in ready-made parts, for the panel. */
  app.post('/host/control/calendar/play/:part', async (request) => {
    const session = context.sessionOf(request);
    const run = async (email: string, operation: OperationRequest) => {
      const options = { email, operation, origin: new URL(request.req.url).origin };
      return executeOperation(await openCall(worlds, session, options), operation);
    };
    const isKnown = await playPart(request.req.param('part'), { email: session.email, run });
    return isKnown ? request.json({}) : request.notFound();
  });
}
