/*
 * Gives the edit and cancel handlers for an event that is a room booking. Where native toasts are
 * enabled, both only explain that a computer is needed; elsewhere they come from the intranet
 * booking hooks, fed with the same link data.
 */
import { MOBILE_NATIVE_TOASTS_ENABLED } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { showNativeToast, ToolbarLevel } from '@/ui/native';
import { useCancelConfroomBooking, useEditConfroomBooking } from '../../rooms/intranet/use-confroom-booking';
import { messages } from '../messages';
import type { PageEvent } from '../page-event';
import type { IntranetEventInfo } from '../use-intranet-event-info';

function explainConfroomIsLocked(): void {
  showNativeToast(ToolbarLevel.parent, formatMessage(messages.intranetOnComputer));
}

/** The booking of a meeting room is changed and cancelled in the intranet, which the native app has no way into. */
export function useConfroomActions(
  { uid, calendar, recurrenceID, from, to, fullDay }: PageEvent,
  {
    intranetOpenMethod,
    confroomBookingFormId,
  }: Pick<IntranetEventInfo, 'intranetOpenMethod' | 'confroomBookingFormId'>,
): Record<'edit' | 'cancel', () => void> {
  // `recurrenceID` goes along with the event and calendar uids, so that one occurrence of a series
  // can be told from the others.
  const link = { eventId: uid, calendarId: calendar.uid, recurrenceID, from, to, fullDay };
  const edit = useEditConfroomBooking(link, intranetOpenMethod, confroomBookingFormId);
  const cancel = useCancelConfroomBooking(link, intranetOpenMethod, confroomBookingFormId);
  // The choice comes after both hooks have run, which keeps their order the same on each render.
  return MOBILE_NATIVE_TOASTS_ENABLED
    ? { edit: explainConfroomIsLocked, cancel: explainConfroomIsLocked }
    : { edit, cancel };
}
