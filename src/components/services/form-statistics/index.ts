export { isIcsOrMlEvent, isMlEvent } from './event-sources';
export type { FormRadar, SendRadar } from './form-radar';
export { type DateTimeRadars, useDateTimeRadars } from './use-date-time-radars';
export { type AttendeesRadars, useEventFormRadars } from './use-event-form-radars';
export { type FormRadarCallbacks, useFormRadarCallbacks } from './use-form-radar-callbacks';
