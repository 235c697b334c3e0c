import { Hono } from 'hono';
import { serveMailViews } from '../mail-views/serve-mail-views';
import { servePageServer } from '../page-server/serve-page-server';
import { serveBridge } from './bridge-routes';
import { serveControl } from './control-routes';
import { guardRequests } from './faults/request-gate';
import type { HostContext } from './host-context';
import { serveInjectedScripts } from './injected-scripts';
import { serveLiveReload } from './live-reload';
import { MessageCenter } from './message-center';
import { servePage } from './page-routes';
import { servePhone } from './phone-routes';
import { refuseStrangers } from './refuse-strangers';
import { services } from './services';
import { type Beginning, Sessions } from './sessions';

export interface HostOptions {
  /** Folder for everything that is kept over restarts. */
  dataDir: string;
  /** The built page. */
  pageDir: string;
  /** The built scripts of the bridge and the phone. */
  webDir: string;
  /** Of the session of the person at the phone. */
  beginning?: Beginning;
  /** Pages load again when the server does. */
  isLive?: boolean;
}

/** Puts the stand-in together: every service on one origin. */
export async function createHost({
  dataDir,
  pageDir,
  webDir,
  beginning,
  isLive,
}: HostOptions): Promise<Hono> {
  const app = new Hono();
  const sessions = new Sessions(dataDir, beginning);
  const messages = new MessageCenter();
  const context: HostContext = {
    sessionOf: (request) => sessions.of(request),
    answerMessage: (name, handler) => messages.answer(name, handler),
    hearMessage: (name, listener) => messages.hear(name, listener),
    onReset: (listener) => sessions.onReset(listener),
  };

  app.use(refuseStrangers);
  if (isLive) serveLiveReload(app);
  app.use(guardRequests(context));
  for (const service of services) await service.register(app, context);
  serveBridge(app, { sessions, messages, webDir });
  serveControl(app, sessions);
  servePhone(app, webDir);
  serveMailViews(app, context, { pageDir, webDir });
  serveInjectedScripts(app, context);
  servePageServer(app, context, pageDir);
  // Last: it answers every path that is left.
  servePage(app, pageDir);
  return app;
}
