import type { Context, Hono } from 'hono';
import type { HostContext, HostSession } from './host-context';
import { getSessionKeys } from './remote-keys';

/** The two scripts that the native app writes for each start: the remote keys and what it knows of the user. */
export function serveInjectedScripts(app: Hono, context: HostContext): void {
  app.get('/ostrel.js', (request) => {
    const { settings } = context.sessionOf(request);
    const config = getSessionKeys(settings, new URL(request.req.url).origin);
    const remote = { config, segments: {}, short_segments: 'local', version: '1' };
    return answerScript(
      request,
      `window.__INJECTED_OSTREL__ = ${JSON.stringify(remote)};
if (window.parent !== window) {
  // The web views of the phone are frames of one tab and share its history: each keeps its own way back.
  window.__INJECTED_OSTREL__.config = Object.assign({ "history-patch-enabled": true }, window.__INJECTED_OSTREL__.config);
}`,
    );
  });

  app.get('/app-config.js', (request) => {
    const config = getAppConfig(context.sessionOf(request));
    return answerScript(request, `window.__INJECTED_APP_CONFIG__ = ${JSON.stringify({ config })};`);
  });
}

/** A fault of the kind "network-disabled" has the page wait for "Poll" before it asks for anything. */
function getAppConfig(session: HostSession): Record<string, unknown> {
  return {
    userEmail: session.email,
    theme: session.settings.theme,
    networkEnabled: !session.faults.take({ request: ['/app-config.js'] }, ['network-disabled']),
    'app-mode': 'portal',
    // With it on, test ids take the place of the names by which people and tests find controls.
    'qa-enabled': false,
    'skip-tutorial': true,
    'is-pad': false,
    ...session.settings.appConfig,
  };
}

function answerScript(request: Context, script: string): Response {
  return request.body(script, 200, {
    'content-type': 'text/javascript; charset=utf-8',
    'cache-control': 'no-store',
  });
}
