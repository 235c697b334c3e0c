/*
 * Bundles what an event form needs to report its use: the full set of callbacks, the part of it
 * for attendees, and the bare sender for other labels.
 */
import { pick } from 'es-toolkit';
import { useMemo } from 'react';
import { type SendRadar, sendRadar } from './form-radar';
import { type FormRadarCallbacks, useFormRadarCallbacks } from './use-form-radar-callbacks';

/**
 * The literal names feed both the type below and the pick at run time, so a name added here
 * reaches both.
 */
const attendeesCallbacks = [
  'openAttendees',
  'closeAttendees',
  'deleteAttendee',
  'selectAttendee',
  'clickSendToAll',
  'renderSuggests',
  'reInviteAttendee',
  'pasteAttendees',
] as const;

export type AttendeesRadars = Pick<FormRadarCallbacks, (typeof attendeesCallbacks)[number]>;

interface EventFormRadars {
  radars: FormRadarCallbacks;
  attendeesRadars: AttendeesRadars;
  sendRadar: SendRadar;
}

/** What the form's fields report. The callbacks stay the same while the mode does. */
export function useEventFormRadars(mode: string | null | undefined): EventFormRadars {
  const radars = useFormRadarCallbacks(mode, sendRadar);
  // The sender is a module import and never changes, so radars is the only dependency; pick copies
  // references, and both sets share the same functions.
  return useMemo(() => ({ radars, attendeesRadars: pick(radars, attendeesCallbacks), sendRadar }), [radars]);
}
