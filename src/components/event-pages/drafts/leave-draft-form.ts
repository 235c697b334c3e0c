import { OPEN_IN_NEW_WEBVIEW_ENABLED } from '@/config/constants';
import { locationService } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { isFirstHistoryEntryStandAlone } from '@/ui/screen';
import { draftsDisabled } from './drafts-disabled';

/** Where the form shares its web view with the calendar, leaving the native screen would close the calendar too. */
function hasScreenOfItsOwn(): boolean {
  return OPEN_IN_NEW_WEBVIEW_ENABLED || isFirstHistoryEntryStandAlone(true);
}

/** "Back" from the form of a new event closes its web view. */
export const mayLeaveScreen = () =>
  draftsDisabled ? isFirstHistoryEntryStandAlone(true) : hasScreenOfItsOwn();

/**
 * After the user has said what becomes of the event. The app may also start the calendar's own web view with the form:
 * that one does not close, and would show it for ever.
 */
export function leaveDraftForm(): void {
  if (mayLeaveScreen()) MailCoreBridge.get().onBackPressed(true);
  locationService.history.back();
}
