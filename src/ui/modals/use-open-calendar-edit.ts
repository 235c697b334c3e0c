/*
 * Without touch, the calendar is opened in the view state and a dialog is put up by the modal
 * manager. With touch, navigation goes through the steering hook, which closes the sidebar and may
 * ask about unsaved input before the page changes.
 */
import { useNavigate } from 'react-router';
import { getAppSource } from '@/config';
import { IS_TOUCH } from '@/config/constants';
import { useLatestCallback } from '@/foundation/state/react';
import { routes } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { selectThemeState } from '@/ui/theme';
import { useViewContext } from '@/ui/view-state';
import { CalendarModalId } from './modal-ids';
import { useModalManager } from './modal-manager';
import { useSteering } from './use-steering';

/** Opens a calendar's settings: a page of their own on a phone, a dialog elsewhere. */
export function useOpenCalendarEdit(): (uid: string, type: string) => void {
  const navigate = useNavigate();
  const manager = useModalManager();
  const steer = useSteering();
  const { openCalendar, resetQuery } = useViewContext();

  return useLatestCallback((uid: string, type: string) => {
    if (!IS_TOUCH) {
      openCalendar(uid);
      // The query is reset by the dialog's own closing, so this function has nothing to undo
      // later.
      manager?.showAdditionalModal(CalendarModalId.EDIT_CALENDAR_POPUP, { uid, onClose: resetQuery });
      return;
    }
    // Sent before steering, so it also counts the times when the user then chooses to stay.
    getVexor().send(`open_calendar_edit_${type.toLowerCase()}`);
    steer(
      () =>
        void navigate(routes.editCalendar.getLocation(uid, getAppSource(), selectThemeState().appearance)),
    );
  });
}
