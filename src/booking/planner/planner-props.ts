import type { CSSProperties, ReactNode } from 'react';
import type {
  ApiConfig,
  BusyInterval,
  CalendarEntry,
  Confroom,
  ConfroomOverlaps,
  Facility,
  RepeatInterval,
} from '../api/records';
import type { BookingI18n } from '../dictionary';
import type { OwnerActions } from '../timeline/timeline-records';

export interface PlannerAttendee {
  id: string;
  email: string;
  name?: string;
  avatar?: string;
}

export interface UserFreeBusy {
  /** An e-mail. */
  user: string;
  freeBusy: readonly BusyInterval[];
}

interface CaughtError {
  error: unknown;
  componentStack: string;
  resetError: () => void;
}

export interface BoundaryProps {
  onError?: (error: unknown, componentStack: string) => void;
  fallback?: ReactNode | ((caught: CaughtError) => ReactNode);
}

/** Hears of a failed request, and gets null once that failure is over. */
export type FetchErrorListener = (error: Error | null) => void;

export interface GateProps {
  /** A new value starts the planner afresh. */
  eventKey?: string;
  onConfroomsEnabledChange: (isEnabled: boolean) => void;
  onConfroomsEnabledFetchError: FetchErrorListener;
  onConfroomsEnabledLoadingChange: (isLoading: boolean) => void;
}

export interface ViewProps extends OwnerActions {
  from: Date;
  to: Date;
  /** Of the timeline; the device's by default. */
  timezone?: string;
  /** Every occurrence of a series. */
  recurrenceDates?: readonly RepeatInterval[] | null;
  /** Absent for an event that is not saved yet. */
  calendarEntry?: CalendarEntry;
  /** Of one that was sent to be made, alone or out of a series, without an answer: it may hold the rooms itself. */
  unansweredEntry?: CalendarEntry;
  confrooms: readonly Confroom[];
  attendees: readonly PlannerAttendee[];
  attendeesFreeBusy?: readonly UserFreeBusy[];
  currentUserEmail?: string;
  /** The planner is on the screen: only then are offices and their rooms loaded. */
  isPlannerOpen: boolean;
  isBookingInProgress?: boolean;
  className?: string;
  style?: CSSProperties;
  onConfroomsChange: (confrooms: Confroom[]) => void;
  onFromChange: (from: Date) => void;
  onToChange: (to: Date) => void;
  onTimelineClick?: (start: Date, end: Date | null) => void;
  onConfroomToggle?: (confroom: Confroom, isSelected: boolean) => void;
  onSwitchFilterChange?: (name: Facility, value: boolean) => void;
  onCapacityFilterChange?: (capacity: number | null) => void;
  onOtherOfficesClick?: () => void;
  /** Until it is known which of the offered rooms are taken, they look free, or as they were at another time. */
  onOfferedTimesMissing?: (areMissing: boolean) => void;
}

export interface WrapperProps extends ViewProps, BoundaryProps {
  /** The planner is in use, seen or not: the chosen rooms are checked. */
  isOpen: boolean;
  /** The event has rooms that their service need not know of yet. Asked again and again. */
  areBookingsUnknown?: () => boolean;
  /** Must stay the same function, or the booked rooms are reported again. */
  onBookingsFetchSuccess: (confrooms: Confroom[]) => void;
  onBookingsFetchError: FetchErrorListener;
  onBookingsLoadingChange: (isLoading: boolean) => void;
  /** Called again and again with equal content. */
  onOverlapsChange: (overlaps: ConfroomOverlaps) => void;
  onOverlapsFetchError: FetchErrorListener;
  onOverlapsLoadingChange: (isLoading: boolean) => void;
}

export interface PlannerProps extends WrapperProps, GateProps {
  i18n?: BookingI18n;
  apiConfig?: ApiConfig;
}
