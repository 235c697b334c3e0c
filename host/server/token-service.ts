import type { HostService } from './host-context';

/** The page asks the native app for its access token. */
export const tokenService: HostService = {
  name: 'tokens',
  register(_app, context) {
    context.answerMessage('RefreshOauthToken', (_message, session) => ({
      events: [{ type: 'SetOauthToken', payload: session.tokens.issue() }],
    }));
  },
};
