/*
 * Draws the whole list of days and hands the screen's callbacks down to the rows. The days arrive
 * ready made; this component works out which one is selected, gives it the header link, and puts
 * the templates after the first. When opened at a selected day it first draws a shortened list,
 * then the full one. It also tells telemetry when there is something to see.
 */
import { Fragment, useDeferredValue, useMemo } from 'react';
import type { AgendaDayEntry } from '@/client/agenda-rows';
import { type CalendarDate, isDayInside } from '@/foundation/dates';
import { classNames } from '@/kit';
import { lazyComponent } from '@/shell/lazy';
import { endViewReady, endViewRoute } from '@/telemetry/keeper';
import { useAnimationFrameBatch } from '@/ui/screen';
import { getTestIdProps } from '@/ui/test-attributes';
import { useToday } from '@/ui/view-state';
import type { CreateEventAction } from '../suggestions/suggestion';
import styles from './agenda.module.css';
import { AgendaDay, type DaysRefs } from './agenda-day';
import { AgendaHeaderLink } from './agenda-header-link';
import { getDaysInSight } from './days-in-sight';
import type { RowOptions } from './row-options';

/**
 * Loaded on demand, so a list without templates does not fetch their code.
 */
const CreateEventSuggestions = lazyComponent(
  async () => (await import('../suggestions/create-event-suggestions')).CreateEventSuggestions,
);

export interface AgendaProps extends RowOptions {
  days: readonly AgendaDayEntry[];
  selectedDate: CalendarDate;
  className?: string;
  testId?: string;
  pastEventBarTestId?: string;
  /** A link in the header of the selected day. */
  withLinkButton?: boolean;
  linkButtonTestId?: string;
  onLinkButtonClick?: () => void;
  /** A row of templates after the first day. */
  isCreateEventSuggestionsShown?: boolean;
  onCreateEvent?: CreateEventAction;
  onShowCreateEventSuggestions?: (day: CalendarDate) => void;
  daysRefs?: DaysRefs;
  /** The list opens at the selected day: what lies below the screen does not hold up the first frame. */
  opensAtSelectedDay?: boolean;
}

export function Agenda({
  days,
  selectedDate,
  className,
  testId,
  pastEventBarTestId,
  withLinkButton,
  linkButtonTestId,
  onLinkButtonClick,
  isCreateEventSuggestionsShown,
  onCreateEvent,
  onShowCreateEventSuggestions,
  daysRefs,
  opensAtSelectedDay = false,
  eventTestId,
  fullDayEventTestId,
  onEventClick,
  onFullDayEventClick,
  reactButtons,
  onCallClick,
}: AgendaProps) {
  const today = useToday();
  // With `opensAtSelectedDay` the first render gets true, and React then renders again in the
  // background with false. The initial value counts at mount only, so changing the prop later does
  // not shorten the list again.
  const isFirstFrame = useDeferredValue(false, opensAtSelectedDay);
  // One object for all rows, rebuilt when a callback changes. A screen that passes a new function
  // on each render would defeat the memoized rows.
  const options = useMemo(
    () => ({ eventTestId, fullDayEventTestId, onEventClick, onFullDayEventClick, reactButtons, onCallClick }),
    [eventTestId, fullDayEventTestId, onEventClick, onFullDayEventClick, reactButtons, onCallClick],
  );

  useAnimationFrameBatch(() => {
    // Nothing is reported while no day has rows, which includes an empty `days` array; a later
    // change of `days` tries again.
    if (days.every((day) => day.isEmpty)) return;
    endViewReady('agenda');
    endViewRoute('agenda');
  }, [days]);

  return (
    <div className={classNames(styles.agenda, className)} {...getTestIdProps(testId)}>
      {(isFirstFrame ? getDaysInSight(days, selectedDate) : days).map((day, index) => {
        // An entry from the 3rd to the 5th is selected when the chosen date is the 4th. Without
        // `toDate` the entry covers its own date.
        const isSelected = isDayInside({ from: day.date, to: day.toDate ?? day.date }, selectedDate);
        // Keyed by first date, so the days of the shortened list keep their elements when the rest
        // are added below.
        return (
          <Fragment key={String(day.date)}>
            <AgendaDay
              day={day}
              today={today}
              isFirst={index === 0}
              isSelected={isSelected}
              link={
                withLinkButton &&
                isSelected && <AgendaHeaderLink testId={linkButtonTestId} onClick={onLinkButtonClick} />
              }
              options={options}
              pastEventBarTestId={pastEventBarTestId}
              daysRefs={daysRefs}
            />
            {index === 0 && isCreateEventSuggestionsShown && onCreateEvent && (
              <div className={styles.suggestions}>
                <CreateEventSuggestions
                  source="agenda"
                  selectedDate={selectedDate}
                  onCreateEvent={onCreateEvent}
                  onShowAll={onShowCreateEventSuggestions}
                />
              </div>
            )}
          </Fragment>
        );
      })}
    </div>
  );
}
