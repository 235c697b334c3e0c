import { useEffect, useRef } from 'react';
import { useEventFormState } from '@/components/form-services';
import { formatMessage } from '@/foundation/messages';
import { getCalendarTitle } from '@/ui/text';
import { notifyStack } from '@/ui/toasts';
import { messages } from './messages';

/** The form puts a draft into another calendar where its own is gone. Few would notice that by themselves. */
export function DraftCalendarNotice({ chosenUid }: { chosenUid: string }) {
  const { initialFormState, submitBlocks } = useEventFormState();
  const { uid, title } = initialFormState.calendar;
  const isMoved = Boolean(chosenUid) && uid !== chosenUid;

  // From then on the save tells where the event goes.
  const isSent = useRef(false);
  useEffect(() => {
    if (submitBlocks.saving) isSent.current = true;
  }, [submitBlocks.saving]);

  useEffect(() => {
    if (!isMoved || isSent.current) return;
    const calendar = getCalendarTitle(title);
    notifyStack.showError({ error: formatMessage(messages.calendarGone, { calendar }), withButton: false });
  }, [isMoved, title]);

  return null;
}
