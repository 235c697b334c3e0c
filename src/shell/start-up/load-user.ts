import { getCurrentUserEmail, type UserService } from '@/client/user';
import { FOUNDATION_ENABLED, INIT_ZUNTAL_AFTER_AUTH, IS_TOUCH } from '@/config/constants';
import { getVexor } from '@/telemetry/radar';
import { initMessengerBridge } from '../messenger/init-messenger-bridge';
import { updateSurveys } from './engagement/update-surveys';
import { showLoadError } from './show-load-error';

type SearchParams = Readonly<Record<string, string>>;

/** Begins to load the user. The start goes on meanwhile, and its outcome does not depend on it. */
export function loadUser(userService: Pick<UserService, 'fetch'>, params: SearchParams): void {
  const startedAt = Date.now();
  getVexor().send('user-load');
  userService
    .fetch()
    .then((user) => {
      getVexor().send(`user-loadend-t${getTimeLabel(Date.now() - startedAt)}`);
      if (INIT_ZUNTAL_AFTER_AUTH) initMessengerBridge();
      if (user) {
        countSignIn(params);
        if (user.email) void updateSurveys(user.email);
      } else if (IS_TOUCH && !(FOUNDATION_ENABLED && getCurrentUserEmail())) {
        // Offline mode has the calendar on the device, and needs no answer. But it must know whose.
        showLoadError();
      }
    })
    .catch(() => {
      if (IS_TOUCH) showLoadError();
    });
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
