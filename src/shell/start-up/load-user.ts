import { onRetryTime } from '@/client/network';
import type { User, UserService } from '@/client/user';
import { INIT_ZUNTAL_AFTER_AUTH, IS_TOUCH } from '@/config/constants';
import { singleFlight } from '@/foundation/async';
import { getVexor } from '@/telemetry/radar';
import { initMessengerBridge } from '../messenger/init-messenger-bridge';
import { updateSurveys } from './engagement/update-surveys';
import { showLoadError } from './show-load-error';

type SearchParams = Readonly<Record<string, string>>;

/** Begins to load the user. The start goes on meanwhile, and its outcome does not depend on it. */
export function loadUser(userService: Pick<UserService, 'fetch'>, params: SearchParams): void {
  const startedAt = Date.now();
  getVexor().send('user-load');
  const greet = ({ email }: User) => {
    countSignIn(params);
    if (email) void updateSurveys(email);
  };
  userService
    .fetch()
    .then((user) => {
      getVexor().send(`user-loadend-t${getTimeLabel(Date.now() - startedAt)}`);
      if (INIT_ZUNTAL_AFTER_AUTH) initMessengerBridge();
      if (user) greet(user);
      else askUntilKnown(userService, greet);
    })
    .catch(() => {
      if (IS_TOUCH) showLoadError();
    });
}

/** The account's time zone comes with the answer. Meanwhile the screens tell of the trouble by themselves. */
function askUntilKnown(userService: Pick<UserService, 'fetch'>, greet: (user: User) => void): void {
  const ask = singleFlight(async () => {
    const user = await userService.fetch();
    if (!user) return;
    stop();
    greet(user);
  });
  const stop = onRetryTime(() => void ask());
}

/** Tenths of a second up to five seconds: each label is a counter of its own. */
function getTimeLabel(tookMs: number): number {
  // Somebody has set the clock back.
  if (tookMs < 0) return -1;
  return Math.min(Math.ceil(tookMs / 100) * 100, 5000);
}

/** People who come from the calendar's own landing page. */
function countSignIn({ from, utm_source: source, newreg }: SearchParams): void {
  if (from !== 'login' || source !== 'calendar_lp') return;
  const target = Number(newreg) === 1 ? 'calendar_registration' : 'calendar_login';
  getVexor().sendToTopkorvalo({ type: 'reachGoal', target });
}
