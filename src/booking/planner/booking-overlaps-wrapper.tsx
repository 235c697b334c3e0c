/*
 * Loads the bookings of a saved event and the overlaps of the chosen rooms, reports both to the
 * host, and draws the planner inside an error boundary when it is open. The hooks stand before the
 * early return, so the reporting works while nothing is drawn.
 */
import { useEffect, useMemo } from 'react';
import { useBookingApi } from '../api/api-provider';
import { BookingErrorBoundary } from './booking-error-boundary';
import { BookingPlannerView } from './booking-planner-view';
import type { WrapperProps } from './planner-props';
import { useRequestReport } from './use-request-report';

/** Loads what the host must know whether anybody looks at the planner or not. */
export function BookingOverlapsWrapper({
  isOpen,
  areBookingsUnknown,
  onBookingsFetchSuccess,
  onBookingsFetchError,
  onBookingsLoadingChange,
  onOverlapsChange,
  onOverlapsFetchError,
  onOverlapsLoadingChange,
  onError,
  fallback,
  ...view
}: WrapperProps) {
  const { unansweredEntry, confrooms, from, to, recurrenceDates } = view;
  const calendarEntry = view.calendarEntry ?? unansweredEntry;
  const { useBookings, useOverlaps } = useBookingApi();

  // Asks with the saved entry alone, not with the unanswered one that stands in for it below.
  const { data: bookings, isLoading, error } = useBookings(view.calendarEntry, areBookingsUnknown);
  useRequestReport(error, isLoading, onBookingsFetchError, onBookingsLoadingChange);
  useEffect(() => {
    if (bookings) onBookingsFetchSuccess(bookings.map(({ confroom }) => confroom));
  }, [bookings, onBookingsFetchSuccess]);

  // Keeps the same array between renders as long as the dates are the same objects. An event
  // without recurrence dates becomes a single interval.
  const repeats = useMemo(() => recurrenceDates ?? [{ from, to }], [recurrenceDates, from, to]);
  const overlaps = useOverlaps(
    confrooms.map(({ id }) => id),
    { ...calendarEntry, repeats, unansweredUid: unansweredEntry?.eventUid },
    isOpen,
  );
  useRequestReport(overlaps.error, overlaps.isFetching, onOverlapsFetchError, onOverlapsLoadingChange);
  // Runs after every render, having no dependency list. `void` keeps React from taking the
  // callback's result for a cleanup function.
  useEffect(() => void onOverlapsChange(overlaps.data));

  if (!isOpen) return null;
  // The merged entry comes after the spread so that it replaces the view's own, which is absent
  // when only an unanswered entry exists.
  return (
    <BookingErrorBoundary onError={onError} fallback={fallback}>
      <BookingPlannerView
        {...view}
        calendarEntry={calendarEntry}
        repeats={repeats}
        selectedOverlapsData={overlaps.data}
      />
    </BookingErrorBoundary>
  );
}
