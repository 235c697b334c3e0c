import { isValid } from 'date-fns';
import { useNavigate } from 'react-router';
import { type AppSource, superappConfig } from '@/config';
import { toUserTimezone } from '@/config/user-time';
import { isNumber, isPlainObject, isString } from '@/foundation/guards';
import { routes } from '@/navigation';
import { BRIDGE_IN_EVENTS } from '@/storage/bridge';
import { useNativeRequests } from '@/storage/bridge/react';
import { AppLogger } from '@/telemetry/logger';
import { useSteering } from './use-steering';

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
      open('OpenAgendaView', 'agenda', routes.agenda.getLocation(readMoment(payload), theme, source));
    },
    [BRIDGE_IN_EVENTS.OpenDayView]: (payload) => {
      const named = new Date(readMoment(payload) ?? Number.NaN);
      const date = isValid(named) ? named : toUserTimezone();
      const theme = superappConfig.SUPERAPP_THEME;
      open('OpenDayView', 'day', routes.dayEvents.getLocation(date, theme, source));
    },
    [BRIDGE_IN_EVENTS.OpenEventView]: (payload) => {
      const { uid, calendar, recurrenceId } = isPlainObject(payload) ? payload : {};
      open('OpenEventView', 'event', routes.edit.getLocation({ uid, calendar, recurrenceId }));
    },
  });
}

/** Some versions of the app send their milliseconds as text. */
function readMoment(payload: unknown): number | string | undefined {
  if (isNumber(payload)) return payload;
  if (!isString(payload) || !payload) return undefined;
  return /^\d+$/.test(payload) ? Number(payload) : payload;
}
