/*
 * Hands the page's database messages to a handler of the session they come from, wrapped in
 * `ViewTransactions` so that reloads of a page are noticed. Handlers are created at the first
 * message and kept by session id until a reset.
 */
import { createSqlHandler } from '../../sql';
import type { HostService, HostSession } from '../host-context';
import { ViewTransactions } from './view-transactions';

/** The databases that the native app keeps for the page, one for each session. */
export const sqlService: HostService = {
  name: 'sql',
  register(_app, context) {
    const handlers = new Map<string, ViewTransactions>();
    const getHandler = ({ id, dataDir }: HostSession) => {
      const handler = handlers.get(id) ?? new ViewTransactions(createSqlHandler({ directory: dataDir }));
      handlers.set(id, handler);
      return handler;
    };

    context.answerMessage('DB::', async (message, session) => ({
      result: await getHandler(session).handle(message),
    }));
    // Closing and forgetting go together: a closed handler left in the map would get the next
    // message.
    context.onReset(({ id }) => {
      handlers.get(id)?.handler.close();
      handlers.delete(id);
    });
  },
};
