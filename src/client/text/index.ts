export { CALL_PROVIDER_LABELS } from './call-provider-labels';
export { normalizeEventFields, normalizeEventTitle } from './normalize-event';
export { toAttendeeStatus, toKebabStatus } from './status-names';
export { getCalendarTitle, getEventTitle, untitledTexts } from './titles';
