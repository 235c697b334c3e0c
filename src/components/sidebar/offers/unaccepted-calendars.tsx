import type { ListedCalendar } from '@/client/models';
import { toOfferedCalendar } from './offered-calendar';
import { UnacceptedCalendarsList } from './unaccepted-calendars-list';
import { useUnacceptedCalendarsReaction } from './use-unaccepted-calendars-reaction';

/** The calendars that other people offer to the user. */
export function UnacceptedCalendars({ calendars }: { calendars: readonly ListedCalendar[] }) {
  const { selectedUids, pendingStatus, toggle, react } = useUnacceptedCalendarsReaction(calendars);
  if (calendars.length === 0) return null;
  return (
    <UnacceptedCalendarsList
      calendars={calendars.map(toOfferedCalendar)}
      selectedUids={selectedUids}
      pendingStatus={pendingStatus}
      onToggle={toggle}
      onReact={react}
    />
  );
}
