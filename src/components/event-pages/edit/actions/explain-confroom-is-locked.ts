import { showNativeToast, ToolbarLevel } from '@/client/native';
import { notifyStack } from '@/client/toasts';
import { MOBILE_NATIVE_TOASTS_ENABLED } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { messages } from '../messages';

/** The booking of a meeting room is changed and cancelled in the intranet, which a phone has no way into. */
export function explainConfroomIsLocked(): void {
  const text = formatMessage(messages.intranetOnComputer);
  if (MOBILE_NATIVE_TOASTS_ENABLED) showNativeToast(ToolbarLevel.parent, text);
  else notifyStack.showCustom({ text });
}
