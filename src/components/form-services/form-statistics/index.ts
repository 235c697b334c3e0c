export { isIcsOrMlEvent, isMlEvent } from './event-sources';
export { type DateTimeRadars, useDateTimeRadars } from './use-date-time-radars';
export { type AttendeesRadars, useEventFormRadars } from './use-event-form-radars';
export type { FormRadarCallbacks } from './use-form-radar-callbacks';
