import { followNewEvents } from '@/client/models';
import { CONFROOMS_USING_CALENDAR_FORM, OPEN_IN_NEW_WEBVIEW_ENABLED } from '@/config/constants';
import { noop } from '@/foundation/functions';
import { NavigationService } from '@/navigation';
import { BRIDGE_IN_EVENTS, MailCoreBridge } from '@/storage/bridge';
import { fetchQuestions } from '../modals/fetch-questions';
import { askBeforeStepsBack } from './ask-before-steps-back';
import { ignoreStrayTaps } from './ignore-stray-taps';
import { keepFocus } from './keep-focus';
import { lateRegistry } from './late-registry';

export function startLateEffects(steer: (go: () => void) => void): void {
  keepFocus();
  // Whoever goes back to the agenda may open the same event at once.
  MailCoreBridge.get().subscribe(BRIDGE_IN_EVENTS.BackPressed, ignoreStrayTaps());
  askBeforeStepsBack(steer);
  fetchQuestions();
  NavigationService.get().steer = steer;
  if (CONFROOMS_USING_CALENDAR_FORM) followForms();
  if (OPEN_IN_NEW_WEBVIEW_ENABLED) followNewEvents().catch(noop);
}

/** They open in web views of their own, which close before it is known whether an event has got its rooms, as may the app. */
function followForms(): void {
  const check = () => {
    if (!document.hidden) lateRegistry.checkNotedBooking().catch(noop);
  };
  document.addEventListener('visibilitychange', check);
  check();
}
