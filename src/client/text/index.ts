export { normalizeEventFields, normalizeEventTitle } from './normalize-event';
export { getCalendarTitle, getEventTitle, untitledTexts } from './titles';
