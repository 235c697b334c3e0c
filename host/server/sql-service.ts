/*
 * Routes the page's database messages to one SQL handler for each session, which works in that
 * session's folder. It is created at the first message and reused afterwards.
 */
import { createSqlHandler, type SqlHandler } from '../sql';
import type { HostService, HostSession } from './host-context';

/** The databases that the native app keeps for the page, one for each session. */
export const sqlService: HostService = {
  name: 'sql',
  register(_app, context) {
    const handlers = new Map<string, SqlHandler>();
    const getHandler = ({ id, dataDir }: HostSession) => {
      const handler = handlers.get(id) ?? createSqlHandler({ directory: dataDir });
      handlers.set(id, handler);
      return handler;
    };

    context.answerMessage('DB::', async ({ name, args }, session) => ({
      result: await getHandler(session).handle(name, args[0]),
    }));
    // Dropping the closed handler from the map makes the next message open a new one.
    context.onReset(({ id }) => {
      handlers.get(id)?.close();
      handlers.delete(id);
    });
  },
};
