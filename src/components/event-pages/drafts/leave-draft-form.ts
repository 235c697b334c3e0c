import { locationService } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { isFirstHistoryEntryStandAlone } from '@/ui/screen';

/**
 * "Back" from the form of a new event closes its web view. Where the form shares that with the calendar, this would close
 * the calendar, too.
 */
export const mayLeaveScreen = () => isFirstHistoryEntryStandAlone(true);

/**
 * After the user has said what becomes of the event. The app may also start the calendar's own web view with the form:
 * that one does not close, and would show it for ever.
 */
export function leaveDraftForm(): void {
  if (mayLeaveScreen()) MailCoreBridge.get().onBackPressed(true);
  locationService.history.back();
}
