/** The window event on which the date strip shows or hides itself. */
export const TOGGLE_TOUCH_CALENDAR_EVENT = 'toggle_touch_calendar_event';
