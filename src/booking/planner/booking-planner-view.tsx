/*
 * Puts the whole planner together and holds its filter state. The choices feed each other in one
 * direction: the offices give the chosen office, its id loads the locations, and the chosen
 * location with the filters decides which rooms are offered as chips. The chosen rooms, the
 * attendees and the event's times come from the host, which is told of changes through callbacks.
 * From them come the rows of the timeline and the notes below it.
 */
import { addMinutes, max, min, startOfDay } from 'date-fns';
import { useState } from 'react';
import { classNames, Flex, Separator } from '@/kit';
import { useBookingApi } from '../api/api-provider';
import type { BookingFilters, ConfroomOverlaps, Facility, RepeatInterval } from '../api/records';
import { ConfroomChipList } from '../chips/confroom-chip-list';
import { BookingFiltersBar } from '../filters/booking-filters-bar';
import { toSelectOption } from '../filters/place-select';
import { BookingLimitText } from '../notes/booking-limit-text';
import { OverlapsText } from '../notes/overlaps-text';
import { TEST_IDS, testIdAttribute } from '../test-attributes';
import { messages } from '../texts/messages';
import { getDayWindow, minutesBetween, startOfNextDay } from '../time/day-window';
import { ConfroomTimeline } from '../timeline/confroom-timeline';
import type { TimelineClick } from '../timeline/timeline-records';
import { toAttendeeRow, toConfroomRow } from './build-schedule';
import styles from './planner.module.css';
import type { ViewProps } from './planner-props';
import { useRememberedChoice } from './use-remembered-choice';

const NO_FILTERS: BookingFilters = { projector: false, polycom: false, phone: false, capacity: null };

interface BookingPlannerViewProps extends ViewProps {
  repeats: readonly RepeatInterval[];
  /**
   * Covers the chosen rooms only; the chip list asks for the overlaps of the offered ones itself.
   */
  selectedOverlapsData: ConfroomOverlaps;
}

export function BookingPlannerView(props: BookingPlannerViewProps) {
  const { from, to, timezone, confrooms, repeats, calendarEntry, isPlannerOpen, selectedOverlapsData } =
    props;
  const { useOffices, useLocations, useFreeBusy } = useBookingApi();

  const offices = useOffices({ enabled: isPlannerOpen });
  const [office, chooseOffice] = useRememberedChoice('last_selected_office', offices.data);
  // The id is null until there is a chosen office, so this call has to follow the choice above.
  const locations = useLocations(office?.id ?? null);
  const [location, chooseLocation] = useRememberedChoice('last_selected_location', locations.data);

  const [filters, setFilters] = useState(NO_FILTERS);
  const changeSwitch = (name: Facility, value: boolean) => {
    // Builds on the latest state, because a reset in the filter menu makes four calls in one
    // press. Built on the rendered `filters`, the last call, for the capacity, would bring back a
    // projector that the first one had switched off.
    setFilters((previous) => ({ ...previous, [name]: value }));
    props.onSwitchFilterChange?.(name, value);
  };
  const changeCapacity = (capacity: number | null) => {
    setFilters((previous) => ({ ...previous, capacity }));
    props.onCapacityFilterChange?.(capacity);
  };

  // In a zone far from the device's, the shown hours reach beyond the device's day.
  const shown = getDayWindow(from, timezone);
  // The range covers both the device's days of the event and the hours shown in the chosen zone.
  // If the device's day starts on 1 June at 00:00 and the shown window on 31 May at 21:00, the
  // request starts at 21:00. Spreading an absent entry adds nothing.
  const { data: freeBusy } = useFreeBusy({
    confroomIds: confrooms.map(({ id }) => id),
    from: min([startOfDay(from), shown.from]),
    to: max([startOfNextDay(to), shown.to]),
    ...calendarEntry,
  });

  const moveEvent = ({ start, endTime }: TimelineClick) => {
    // Copied because `setSeconds` changes the date in place, and the clicked one is still needed
    // below. The event keeps its own seconds: one that began at 10:00:30 and is moved to 14:00
    // begins at 14:00:30.
    const newFrom = new Date(start);
    newFrom.setSeconds(from.getSeconds(), from.getMilliseconds());
    props.onFromChange(newFrom);
    // Counted from the new start, so the end carries the same seconds. A click without an end
    // leaves `onToChange` uncalled.
    if (endTime) props.onToChange(addMinutes(newFrom, minutesBetween(endTime, start)));
    props.onTimelineClick?.(start, endTime);
  };

  const schedule = [
    ...props.attendees.map((attendee) => toAttendeeRow(attendee, props.attendeesFreeBusy)),
    ...confrooms.map((confroom) => toConfroomRow(confroom, freeBusy)),
  ];
  // A room without overlap data gets no status and no taken dates, so the headline leaves it out
  // and the limit treats all of its dates as free.
  const confroomsWithOverlaps = confrooms.map((confroom) => ({
    ...confroom,
    status: selectedOverlapsData[confroom.id]?.status,
    overlaps: selectedOverlapsData[confroom.id]?.overlaps ?? [],
  }));

  // When the locations fail to load, their select is hidden and the chip list offers the retry.
  // The timeline learns of a series from `recurrenceDates` and not from `repeats`, which holds one
  // interval for a single event too.
  return (
    <Flex
      direction="column"
      noWrap
      className={classNames(styles.planner, props.className)}
      style={props.style}
      {...testIdAttribute(TEST_IDS.planner)}
    >
      <BookingFiltersBar
        // Its menu lies outside the planner, and would stay on the screen without it.
        key={String(isPlannerOpen)}
        officesOptions={offices.data?.map(toSelectOption) ?? []}
        locationsOptions={locations.data?.map(toSelectOption) ?? []}
        selectedOffice={office?.id ?? null}
        selectedLocation={location?.id ?? null}
        handleOfficeChange={chooseOffice}
        handleLocationChange={chooseLocation}
        isOfficesLoading={offices.isLoading}
        isLocationsLoading={locations.isLoading}
        showLocationsSelect={!locations.isError}
        filters={filters}
        onSwitchFilterChange={changeSwitch}
        onCapacityFilterChange={changeCapacity}
        onOtherOfficesClick={props.onOtherOfficesClick}
      />
      <Separator wide />
      <Flex direction="column" noWrap className={styles.rooms}>
        <ConfroomChipList
          confrooms={confrooms}
          selectedLocation={location}
          filters={filters}
          repeats={repeats}
          calendarEntry={calendarEntry}
          unansweredEntry={props.unansweredEntry}
          isPlannerOpen={isPlannerOpen}
          isOfficesLoading={offices.isLoading}
          isLocationsLoading={locations.isLoading}
          isLocationsFetchError={locations.isError}
          onRetryLocations={() => void locations.refetch()}
          onConfroomsChange={props.onConfroomsChange}
          onConfroomToggle={props.onConfroomToggle}
          onOfferedTimesMissing={props.onOfferedTimesMissing}
        />
        <ConfroomTimeline
          canMoveInPast
          schedule={schedule}
          newBooking={{ start: from, endTime: to }}
          viewDate={from}
          timezone={timezone}
          isVisible={isPlannerOpen}
          isRecurringEvent={Boolean(props.recurrenceDates?.length)}
          placeholder={messages.emptyTimeline}
          onTimelineClick={moveEvent}
          onSendLetter={props.onSendLetter}
          onCopyEmail={props.onCopyEmail}
        />
      </Flex>
      <Flex direction="column" noWrap role="status" className={styles.notes}>
        <BookingLimitText
          confroomsWithOverlaps={confroomsWithOverlaps}
          repeats={repeats}
          timezone={timezone}
        />
        <OverlapsText confroomsWithOverlaps={confroomsWithOverlaps} timezone={timezone} />
      </Flex>
    </Flex>
  );
}
