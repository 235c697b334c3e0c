import { OPEN_IN_NEW_WEBVIEW_ENABLED } from '@/config/constants';
import { locationService } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { isFirstHistoryEntryStandAlone } from '@/ui/screen';

/** Where the form shares its web view with the calendar, leaving the native screen would close the calendar too. */
export function hasScreenOfItsOwn(): boolean {
  return OPEN_IN_NEW_WEBVIEW_ENABLED || isFirstHistoryEntryStandAlone(true);
}

/** After the user has said what becomes of the draft. */
export function leaveDraftForm(): void {
  if (hasScreenOfItsOwn()) MailCoreBridge.get().onBackPressed(true);
  else locationService.history.back();
}
