/*
 * Gives components the event form's state joined with that of the grid around it, and the
 * free/busy state by a hook of its own. Both contexts have complete defaults, with nulls, empty
 * lists and setters that do nothing. Callers can therefore use either hook and call what it
 * returns without first asking whether a provider is there.
 */
import { createContext, useContext } from 'react';
import type { DisplayEvent } from '@/client/models';
import type { Interval } from '@/foundation/dates';
import { noop } from '@/foundation/functions';
import { useEventFormState } from './event-form-state-context';

/* On a phone the form is a page of its own, never a panel over the grid: nothing provides these two contexts. */

interface GridFormValue {
  event: DisplayEvent | null;
  setEvent: (event: DisplayEvent | null) => void;
  virtualGridEvent: DisplayEvent | null;
  setVirtualGridEvent: (event: DisplayEvent | null) => void;
  activeEventUri: string | null;
  setActiveEventUri: (uri: string | null) => void;
  eventToAutoOpen: DisplayEvent | null;
  setEventToAutoOpen: (event: DisplayEvent | null) => void;
  resetGridFormState: () => void;
}

const GridFormContext = createContext<GridFormValue>({
  event: null,
  setEvent: noop,
  virtualGridEvent: null,
  setVirtualGridEvent: noop,
  activeEventUri: null,
  setActiveEventUri: noop,
  eventToAutoOpen: null,
  setEventToAutoOpen: noop,
  resetGridFormState: noop,
});

/**
 * Makes a new object on each render, so dependency lists should name its members. On a shared name
 * the grid's value would win.
 */
export function useGridFormContext() {
  return { ...useEventFormState(), ...useContext(GridFormContext) };
}

interface FreeBusyValue {
  isVisible: boolean;
  freeBusyIntervals: readonly Interval[];
  toggleVisible: () => void;
  show: () => void;
  hide: () => void;
  setAttendeesEmails: (emails: readonly string[]) => void;
  addAttendeeEmail: (email: string) => void;
  removeAttendeeEmail: (email: string) => void;
  setInterval: (interval: Interval) => void;
  setVisibleFreeBusyEmails: (emails: readonly string[]) => void;
  setExcludeId: (eventUid: string | undefined) => void;
  clear: () => void;
}

/**
 * Made once, so the empty list of intervals is the same array on every render without a provider.
 */
const FreeBusyContext = createContext<FreeBusyValue>({
  isVisible: false,
  freeBusyIntervals: [],
  toggleVisible: noop,
  show: noop,
  hide: noop,
  setAttendeesEmails: noop,
  addAttendeeEmail: noop,
  removeAttendeeEmail: noop,
  setInterval: noop,
  setVisibleFreeBusyEmails: noop,
  setExcludeId: noop,
  clear: noop,
});

export function useFreeBusyContext(): FreeBusyValue {
  return useContext(FreeBusyContext);
}
