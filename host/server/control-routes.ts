/*
 * Turns HTTP calls into reads and changes of the caller's session: its journal, faults, settings
 * and tokens. The handlers keep no state of their own; changes go through the session's own
 * objects or, for settings and a full reset, through `sessions`. Setting a fault returns the id
 * that is needed to delete just that one.
 */
import type { Hono } from 'hono';
import { isString } from '@/foundation/guards';
import type { Fault } from './faults/faults';
import type { SessionSettings } from './host-context';
import type { JournalEntry } from './journal';
import { readBody } from './read-body';
import type { Sessions } from './sessions';

/** What tests and the phone's panel read and switch, each for its own session. */
export function serveControl(app: Hono, sessions: Sessions): void {
  app.get('/host/control/journal/:kind', (request) => {
    const kind = request.req.param('kind') as JournalEntry['kind'];
    return request.json(sessions.of(request).journal.list(kind));
  });

  app.get('/host/control/faults', (request) => request.json(sessions.of(request).faults.list()));
  app.post('/host/control/faults', async (request) => {
    // `kind` is the one field a fault needs; with neither `request` nor `message` it matches every
    // call.
    const id = sessions.of(request).faults.set(await readBody<Fault>(request, { kind: isString }));
    return request.json({ id });
  });
  app.delete('/host/control/faults/:id?', (request) => {
    const id = request.req.param('id');
    // A missing id must stay `undefined` to clear all faults: `Number(undefined)` is NaN, which
    // equals no id, so none would go.
    sessions.of(request).faults.clear(id === undefined ? undefined : Number(id));
    return request.json({});
  });

  app.get('/host/control/settings', (request) => {
    const { email, settings } = sessions.of(request);
    return request.json({ email, ...settings });
  });
  app.patch('/host/control/settings', async (request) => {
    const session = sessions.of(request);
    sessions.changeSettings(session, await readBody<Partial<SessionSettings>>(request));
    return request.json(session.settings);
  });

  /** Without a token in the body every one issued so far is refused. */
  app.post('/host/control/refused-tokens', async (request) => {
    const { token } = await readBody<{ token?: string }>(request);
    sessions.of(request).tokens.refuse(token);
    return request.json({});
  });

  app.post('/host/control/reset', async (request) => {
    // Awaited, so that a caller who has the answer can count on the reset being done.
    await sessions.reset(sessions.of(request));
    return request.json({});
  });
}
