/*
 * Gets a token without showing anything: a form is posted into an invisible frame, and the answer
 * comes back as a message. Inbox checks that message against the frame and the state, then Account
 * passes the token to those who wait. The first answer or the timeout ends the request and clears
 * up after it.
 */
import { AUTH_NOT_AUTHORIZED, MODE_HIDDEN } from './constants';
import type { AuthAnswer } from './login-state';
import type { Provider } from './provider';
import type { SdkContext } from './sdk-context';

const AUTH_TIMEOUT_MS = 30_000;
const OUT_OF_SIGHT = { visibility: 'hidden', position: 'absolute', left: '-999px', top: '-999px' };

interface HiddenAuthHandlers {
  onAnswer: (answer: AuthAnswer) => void;
  /** The provider cannot be reached. */
  onSilence: (answer: AuthAnswer) => void;
}

/** Asks for a token by a form, whose answer loads into a frame that nobody sees. */
export function requestHiddenAuth(
  { provider, account, inbox }: SdkContext,
  { onAnswer, onSilence }: HiddenAuthHandlers,
): void {
  const id = provider.takeId();
  const state = `cid=${id}&e=${provider.pageMarker}`;
  const frame = document.createElement('iframe');
  frame.name = `oauth-${id}`;
  Object.assign(frame.style, OUT_OF_SIGHT);
  provider.log.info('call auth');

  const stopHearing = inbox.expect(id, {
    // Compared when a message comes, since the frame has no window until it is in the document.
    isSource: (source) => source === frame.contentWindow,
    hasState: (answered) => answered === state,
  });
  const stopWaiting = account.waitForAuth((answer) => end(onAnswer, answer));
  const timer = setTimeout(
    () => end(onSilence, { status: AUTH_NOT_AUTHORIZED, access_token: null }),
    AUTH_TIMEOUT_MS,
  );
  // Both outcomes pass through here. Each stops the other, so one callback runs, once. It runs
  // last, when nothing of this request is left.
  function end(callback: (answer: AuthAnswer) => void, answer: AuthAnswer): void {
    clearTimeout(timer);
    stopWaiting();
    stopHearing();
    frame.remove();
    provider.log.guard(callback, answer);
  }

  const form = createForm(provider, frame.name, state);
  // The frame must be in the document before the form is sent. Otherwise no frame bears the
  // target's name, and the browser would open a new window.
  document.body.append(form, frame);
  form.submit();
  form.remove();
}

function createForm(provider: Provider, target: string, state: string): HTMLFormElement {
  const { scopes, login, lang, clientId } = provider.options;
  const form = document.createElement('form');
  Object.assign(form, { method: 'POST', target, action: provider.getUrl('login') });
  Object.assign(form.style, OUT_OF_SIGHT);
  // An empty login adds no field, since spreading a falsy value adds nothing.
  const fields = {
    mode: MODE_HIDDEN,
    response_type: 'token',
    scope: scopes.join(' '),
    ...(login && { login }),
    state,
    lang,
    client_id: clientId,
    redirect_uri: provider.redirectUri,
  };
  for (const [name, value] of Object.entries(fields)) {
    form.append(Object.assign(document.createElement('input'), { type: 'hidden', name, value }));
  }
  return form;
}
