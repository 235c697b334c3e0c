import { OPEN_IN_NEW_WEBVIEW_ENABLED } from '@/config/constants';
import { MailCoreBridge } from '@/storage/bridge';
import { isFirstHistoryEntryStandAlone } from '@/ui/screen';

/** A link may have opened the event in a pop-up, with no calendar behind it to go back to. */
export function closeOwnPopup(): void {
  if (OPEN_IN_NEW_WEBVIEW_ENABLED && isFirstHistoryEntryStandAlone(true)) MailCoreBridge.get().closePopup();
}
