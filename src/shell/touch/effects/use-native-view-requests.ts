import { isValid } from 'date-fns';
import { useNavigate } from 'react-router';
import { type AppSource, superappConfig } from '@/config';
import { toUserTimezone } from '@/config/user-time';
import { isNumber, isString } from '@/foundation/guards';
import { routes } from '@/navigation';
import { BRIDGE_IN_EVENTS } from '@/storage/bridge';
import { useBridgeSubscription } from '@/storage/bridge/react';
import { AppLogger } from '@/telemetry/logger';

/** Opens the agenda or a day when the native app asks for it. */
export function useNativeViewRequests(source: AppSource | undefined): void {
  const navigate = useNavigate();

  useBridgeSubscription(BRIDGE_IN_EVENTS.OpenAgendaView, (payload) => {
    const location = routes.agenda.getLocation(readMoment(payload), superappConfig.SUPERAPP_THEME, source);
    AppLogger.get().info('[TouchApp] [react on OpenAgendaView] navigate to agenda', { location });
    void navigate(location);
  });

  useBridgeSubscription(BRIDGE_IN_EVENTS.OpenDayView, (payload) => {
    const named = new Date(readMoment(payload) ?? Number.NaN);
    const date = isValid(named) ? named : toUserTimezone();
    const location = routes.dayEvents.getLocation(date, superappConfig.SUPERAPP_THEME, source);
    AppLogger.get().info('[TouchApp] [react on OpenDayView] navigate to day', { location });
    void navigate(location);
  });
}

/** Some versions of the app send their milliseconds as text. */
function readMoment(payload: unknown): number | string | undefined {
  if (isNumber(payload)) return payload;
  if (!isString(payload) || !payload) return undefined;
  return /^\d+$/.test(payload) ? Number(payload) : payload;
}
