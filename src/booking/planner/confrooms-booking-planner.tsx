/*
 * Wraps the planner in its error boundary, texts, api and query client, then lets a gate decide
 * whether to draw it. The gate asks if the user may book rooms, passes the answer, the failure and
 * the loading state to the host, and mounts the rest only on a yes.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { memo, useEffect } from 'react';
import { ApiProvider, useBookingApi } from '../api/api-provider';
import { bookingQueryClient } from '../api/booking-query-client';
import { BookingI18nProvider } from '../texts/booking-i18n';
import { BookingErrorBoundary } from './booking-error-boundary';
import { BookingOverlapsWrapper } from './booking-overlaps-wrapper';
import type { GateProps, PlannerProps, WrapperProps } from './planner-props';
import { useRequestReport } from './use-request-report';

/** Nothing is drawn, and nothing else asked, for somebody who cannot book rooms. */
function ConfroomsEnabledGate({
  eventKey,
  onConfroomsEnabledChange,
  onConfroomsEnabledFetchError,
  onConfroomsEnabledLoadingChange,
  ...props
}: GateProps & WrapperProps) {
  const { data, error, isLoading } = useBookingApi().useConfroomsEnabled();
  // While the answer is loading or missing, the host is told false as well, so false alone does
  // not mean a refusal.
  const isEnabled = data === true;
  useEffect(() => void onConfroomsEnabledChange(isEnabled), [isEnabled, onConfroomsEnabledChange]);
  useRequestReport(error, isLoading, onConfroomsEnabledFetchError, onConfroomsEnabledLoadingChange);
  // A new eventKey remounts everything below and drops its state; the gate itself stays mounted.
  return isEnabled ? <BookingOverlapsWrapper key={eventKey} {...props} /> : null;
}

/** Finds meeting rooms for an event, shows when they are free, and tells the host what was chosen. */
export const ConfroomsBookingPlanner = memo(function ConfroomsBookingPlanner({
  i18n,
  apiConfig,
  ...props
}: PlannerProps) {
  // The boundary is outermost so that it also catches errors thrown while the providers render.
  return (
    <BookingErrorBoundary onError={props.onError} fallback={props.fallback}>
      <BookingI18nProvider i18n={i18n}>
        <ApiProvider apiConfig={apiConfig} currentUserEmail={props.currentUserEmail}>
          <QueryClientProvider client={bookingQueryClient}>
            <ConfroomsEnabledGate {...props} />
          </QueryClientProvider>
        </ApiProvider>
      </BookingI18nProvider>
    </BookingErrorBoundary>
  );
});
