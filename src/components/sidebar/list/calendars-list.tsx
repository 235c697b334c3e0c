/*
 * Lays out the accepted calendars by group, with a collapsing block for each shown group and a row
 * for each calendar in it. It gathers the hidden uids, the add and edit actions and the state of
 * the promo here and passes them down, so the rows need no lookups of their own.
 */
import { getDistinctTitle, type ListedCalendar } from '@/client/models';
import { CalendarType } from '@/config';
import { PUBLIC_CALENDARS_EMPTY_STATE_PROMO_ENABLED } from '@/config/constants';
import { useOpenCalendarEdit } from '@/ui/modals';
import { useHiddenCalendarUids, usePublicCalendarsPromoClosed } from '@/ui/state';
import { getTestIdProps } from '@/ui/test-attributes';
import { useAddCalendar } from '../use-add-calendar';
import { CalendarField } from './calendar-field';
import { CALENDAR_GROUP_TITLES, canAddTo, getShownGroups } from './calendar-groups';
import { CollapsingList } from './collapsing-list';
import { PublicCalendarsEmptyStatePromo } from './public-calendars-empty-state-promo';

export function CalendarsList({ calendars }: { calendars: ListedCalendar[] }) {
  const addCalendar = useAddCalendar();
  const editCalendar = useOpenCalendarEdit();
  const hiddenUids = useHiddenCalendarUids();
  const isPromoClosed = usePublicCalendarsPromoClosed();
  // Counts the calendars of all groups. With two personal calendars and no holidays the promo may
  // appear; with no calendars at all it does not, even though the holidays group is empty too.
  const mayShowPromo = PUBLIC_CALENDARS_EMPTY_STATE_PROMO_ENABLED && !isPromoClosed && calendars.length > 0;

  // Titles are made distinct against the full list and not the group's own, so a row's title can
  // depend on calendars in other groups.
  return getShownGroups(calendars).map(({ type, list }) => {
    // Holiday rows get no edit action, and the promo belongs to this group alone.
    const isHolidays = type === CalendarType.HOLIDAYS;
    return (
      <div key={type} {...getTestIdProps(`calendars-list:${type}`)}>
        <CollapsingList
          type={type}
          title={CALENDAR_GROUP_TITLES[type]}
          onAdd={canAddTo(type) ? addCalendar : undefined}
        >
          {list.map((calendar) => (
            <CalendarField
              key={calendar.uid}
              calendar={calendar}
              title={getDistinctTitle(calendar, calendars)}
              groupType={type}
              isHidden={hiddenUids.includes(calendar.uid)}
              onEdit={isHolidays ? undefined : editCalendar}
            />
          ))}
          {isHolidays && list.length === 0 && mayShowPromo && (
            <PublicCalendarsEmptyStatePromo onAdd={() => addCalendar(type)} />
          )}
        </CollapsingList>
      </div>
    );
  });
}
