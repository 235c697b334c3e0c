import { isValid } from 'date-fns';
import { useNavigate } from 'react-router';
import { type AppSource, superappConfig } from '@/config';
import { getToday } from '@/config/user-time';
import { type CalendarDate, parseDay, toCalendarDate } from '@/foundation/dates';
import { isNumber, isString } from '@/foundation/guards';
import { routes } from '@/navigation';
import { BRIDGE_IN_EVENTS } from '@/storage/bridge';
import { useBridgeSubscription } from '@/storage/bridge/react';
import { AppLogger } from '@/telemetry/logger';

/** Opens the agenda or a day when the native app asks for it. */
export function useNativeViewRequests(source: AppSource | undefined): void {
  const navigate = useNavigate();

  useBridgeSubscription(BRIDGE_IN_EVENTS.OpenAgendaView, (payload) => {
    const location = routes.agenda.getLocation(readDay(payload), superappConfig.SUPERAPP_THEME, source);
    AppLogger.get().info('[TouchApp] [react on OpenAgendaView] navigate to agenda', { location });
    void navigate(location);
  });

  useBridgeSubscription(BRIDGE_IN_EVENTS.OpenDayView, (payload) => {
    const location = routes.dayEvents.getLocation(readDay(payload), superappConfig.SUPERAPP_THEME, source);
    AppLogger.get().info('[TouchApp] [react on OpenDayView] navigate to day', { location });
    void navigate(location);
  });
}

/** The day of a moment by the device's clock. Some versions of the app send their milliseconds as text. */
function readDay(payload: unknown): CalendarDate {
  const isTime = isNumber(payload) || (isString(payload) && /^\d+$/.test(payload));
  const named = parseDay(payload);
  const moment = new Date(isTime ? Number(payload) : String(payload ?? ''));
  return named ?? (isValid(moment) ? toCalendarDate(moment) : getToday());
}
