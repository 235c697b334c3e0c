import type { HostService } from '../host-context';

/** The page asks the native app for its access token. A fault of the kind "expired" gives one past its end of life. */
export const tokenService: HostService = {
  name: 'tokens',
  register(_app, context) {
    context.answerMessage('RefreshOauthToken', ({ name }, { tokens, faults }) => {
      const token = tokens.issue();
      if (faults.take({ message: name }, ['expired'])) tokens.refuse(token);
      return { events: [{ type: 'SetOauthToken', payload: token }] };
    });
  },
};
