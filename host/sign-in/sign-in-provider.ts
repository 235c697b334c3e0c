/*
 * Plays the account provider on host names that carry a session id, serving its pages, the user's
 * email and the sign-in itself. `POST /session` marks the session as signed in and gives a token;
 * from then on `POST /login` gives further tokens without showing a form. The mark lives in memory
 * and goes with a reset or a sign-out through the control route.
 */
import type { Context, Handler } from 'hono';
import { hasKey } from '@/foundation/guards';
import { safeJsonParse } from '@/foundation/plain-data';
import type { HostService, HostSession } from '../server/host-context';
import { getProviderOrigin, getProviderSession, isOwnPageOrigin } from './provider-origin';
import { type Asker, renderButtonPage, renderHiddenAnswer, renderLoginPage } from './provider-pages';

/** The state of a login is JSON, that of a hidden request a query; a button has its id in the address. */
function readAsker(request: Context, params: URLSearchParams): Asker | undefined {
  // A missing address becomes an empty text, which equals no origin of this server, so the request
  // is turned down.
  const origin = params.get('redirect_uri') ?? '';
  if (!isOwnPageOrigin(origin, request.req.url)) return undefined;
  const state = params.get('state') ?? undefined;
  const record = safeJsonParse(state ?? '', null);
  // The states {"cid":7} and "cid=7" both give 7, and without a state the number comes from the
  // request's own parameters. Where none is found, `Number(null)` makes it 0.
  const cid = hasKey(record, 'cid') ? record.cid : new URLSearchParams(state ?? params).get('cid');
  return { origin, cid: Number(cid), state };
}

/** The account provider that a browser signs in with, on an origin of its own. It asks for no password. */
export const signInProvider: HostService = {
  name: 'sign-in provider',
  register(app, context) {
    const signedIn = new Set<string>();
    context.onReset(({ id }) => void signedIn.delete(id));

    // Wraps the routes that answer a page. On any other host name the request is passed on, as
    // paths such as "/login" may belong to another service there.
    const forAsker =
      (
        answer: (request: Context, asker: Asker, session: HostSession) => Response | Promise<Response>,
      ): Handler =>
      async (request, next) => {
        if (!getProviderSession(request.req.url)) return next();
        // A POST carries its parameters in the body as a form, a GET in the address.
        const query =
          request.req.method === 'POST' ? await request.req.text() : new URL(request.req.url).search;
        const asker = readAsker(request, new URLSearchParams(query));
        if (!asker) return request.text('Unknown redirect_uri', 400);
        request.header('cache-control', 'no-store');
        return answer(request, asker, context.sessionOf(request));
      };

    app.get(
      '/jsapi/button',
      forAsker((request, asker, { id }) => request.html(renderButtonPage(asker, signedIn.has(id)))),
    );
    app.get(
      '/login',
      forAsker((request, asker, { email, settings }) =>
        request.html(renderLoginPage(asker, email, settings.theme === 'dark')),
      ),
    );
    // Without an earlier sign-in the token is null, and the page is told "not_authorized" instead
    // of being shown a form.
    app.post(
      '/login',
      forAsker((request, asker, { id, tokens }) =>
        request.html(renderHiddenAnswer(asker, signedIn.has(id) ? tokens.issue() : null)),
      ),
    );
    app.get(
      '/userinfo',
      forAsker((request, { origin }, { email, tokens }) => {
        // The asking page is on another origin and could not read the answer without this header.
        // `readAsker` has already checked the value.
        request.header('access-control-allow-origin', origin);
        // A token that is not accepted still gets status 200, with the error in the body.
        return request.json(
          tokens.accepts(request.req.query('access_token')) ? { email } : { error: 'invalid token' },
        );
      }),
    );
    // Stands outside `forAsker` because the login page calls it without a `redirect_uri`. Instead
    // the `origin` header must equal the provider's own origin, so a request from a page
    // elsewhere, or without the header, gets 404.
    app.post('/session', (request) => {
      const { url } = request.req;
      if (!getProviderSession(url) || request.req.header('origin') !== new URL(url).origin)
        return request.notFound();
      const { id, tokens } = context.sessionOf(request);
      signedIn.add(id);
      // Not as JSON, which the journal would keep.
      return request.body(JSON.stringify({ token: tokens.issue() }), 200, {
        'content-type': 'application/octet-stream',
      });
    });

    // For the gallery: where the provider is, and the way to sign out of it.
    app.get('/host/control/sign-in', (request) =>
      request.text(getProviderOrigin(context.sessionOf(request).id, request.req.url)),
    );
    // Only the mark is removed: tokens already issued stay accepted until their end of life.
    app.delete('/host/control/sign-in', (request) => {
      signedIn.delete(context.sessionOf(request).id);
      return request.body(null, 204);
    });
  },
};
