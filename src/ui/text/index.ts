export { CALL_PROVIDER_LABELS } from './call-provider-labels';
export { normalizeEventFields } from './normalize-event';
export { toKebabStatus } from './status-names';
export { getCalendarTitle, getEventTitle } from './titles';
