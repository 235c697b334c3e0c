/*
 * Turns three requests from the bridge into steps of the router. Each handler builds a location
 * from its payload and passes it to open, which logs it and leaves it to steer when the navigation
 * runs. The payloads for the agenda and the day go through readDay first, which gives a date even
 * for input it cannot read.
 */
import { isValid } from 'date-fns';
import { useNavigate } from 'react-router';
import { type AppSource, superappConfig } from '@/config';
import { getToday } from '@/config/user-time';
import { type CalendarDate, parseDay, toCalendarDate } from '@/foundation/dates';
import { isNumber, isPlainObject, isString } from '@/foundation/guards';
import { routes } from '@/navigation';
import { BRIDGE_IN_EVENTS } from '@/storage/bridge';
import { useNativeRequests } from '@/storage/bridge/react';
import { AppLogger } from '@/telemetry/logger';
import { useSteering } from '@/ui/modals';

/** Opens the agenda, a day or an event when the native app asks for it. */
export function useNativeViewRequests(source: AppSource | undefined): void {
  const navigate = useNavigate();
  const steer = useSteering();

  function open(request: string, page: string, location: string): void {
    AppLogger.get().info(`[TouchApp] [react on ${request}] navigate to ${page}`, { location });
    steer(() => void navigate(location));
  }

  useNativeRequests({
    [BRIDGE_IN_EVENTS.OpenAgendaView]: (payload) => {
      const theme = superappConfig.SUPERAPP_THEME;
      open('OpenAgendaView', 'agenda', routes.agenda.getLocation(readDay(payload), theme, source));
    },
    [BRIDGE_IN_EVENTS.OpenDayView]: (payload) => {
      const theme = superappConfig.SUPERAPP_THEME;
      open('OpenDayView', 'day', routes.dayEvents.getLocation(readDay(payload), theme, source));
    },
    [BRIDGE_IN_EVENTS.OpenEventView]: (payload) => {
      // A payload that is no plain object leaves all three undefined, and the edit route is opened
      // all the same.
      const { uid, calendar, recurrenceId } = isPlainObject(payload) ? payload : {};
      open('OpenEventView', 'event', routes.edit.getLocation({ uid, calendar, recurrenceId }));
    },
  });
}

/** The day of a moment by the device's clock. Some versions of the app send their milliseconds as text. */
function readDay(payload: unknown): CalendarDate {
  // Text of digits alone, such as "1700000000000", has to become a number: as a string, Date would
  // not take it for milliseconds.
  const isTime = isNumber(payload) || (isString(payload) && /^\d+$/.test(payload));
  const named = parseDay(payload);
  const moment = new Date(isTime ? Number(payload) : String(payload ?? ''));
  // A day that parseDay can read wins over the moment, and an invalid moment falls back to today.
  return named ?? (isValid(moment) ? toCalendarDate(moment) : getToday());
}
