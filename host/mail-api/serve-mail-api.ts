import type { Hono } from 'hono';
import type { HostContext, HostSession } from '../server/host-context';
import { readFields } from './read-fields';

/** The status of the call stands in the answer; the exchange itself succeeds. */
export interface MailAnswer {
  status?: number;
  body: unknown;
}

interface MailCall {
  fields: Record<string, unknown>;
  session: HostSession;
  origin: string;
}

/** Answers one method of the mail API, for those whose token is accepted. */
export function serveMailApi(
  app: Hono,
  context: HostContext,
  path: string,
  work: (call: MailCall) => MailAnswer,
): void {
  app.on(['GET', 'POST'], path, async (request) => {
    const session = context.sessionOf(request);
    const { access_token: token, ...fields } = await readFields(request);
    if (!session.tokens.accepts(String(token ?? ''))) return request.json({ status: 403, body: 'token' });
    const { origin } = new URL(request.req.url);
    return request.json({ status: 200, ...work({ fields, session, origin }) });
  });
}
