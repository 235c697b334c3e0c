/** Dialogs of the main stack. */
export const ModalId = {
  DROPDOWN_SHARE: 'DROPDOWN_SHARE',
  CLOUD_LICENSE: 'CLOUD_LICENSE',
  SPEC_PROJECT_ZIRE: 'SPEC_PROJECT_ZIRE',
  CONFROOM_BOOKING_FORM: 'CONFROOM_BOOKING_FORM',
  EDIT_COMMENT_POPUP: 'edit_comment_popup',
  EDIT_RECURRENCE_POPUP: 'edit_recurrence_popup',
  DECLINE_COMMENT_POPUP: 'decline_comment_popup',
  DECLINE_RECURRENCE_POPUP: 'decline_recurrence_popup',
  REACT_EVENT_RECURRENCE_POPUP: 'react_event_recurrence_popup',
  DELETE_COMMENT_POPUP: 'delete_comment_popup',
  DELETE_RECURRENCE_POPUP: 'delete_recurrence_popup',
  CUSTOM_RECURRENCE_POPUP: 'custom_recurrence_popup',
  SUBSCRIBE_CALENDAR_POPUP: 'subscribe_calendar_popup',
  ADD_IMPORT_CALENDAR_LINK_POPUP: 'add_import_calendar_link_popup',
  ADD_IMPORT_CALENDAR_POPUP: 'add_import_calendar_popup',
  SHOW_AGAIN_POPUP: 'show_again_popup',
  CREATE_ALTERNATIVE_TIME_SUGGEST_POPUP: 'create_alternative_time_suggest_popup',
  CUSTOM_REMINDERS_POPUP: 'custom_reminders_popup',
  EVENT_ORGANIZER_CHANGE_FROM_ATTENDEES_RIGHTS_MENU: 'EVENT_ORGANIZER_CHANGE_FROM_ATTENDEES_RIGHTS_MENU',
  TRUECONF_PLUGIN: 'TRUECONF_PLUGIN',
  UPDATE_TIMEZONE_SUGGEST: 'UPDATE_TIMEZONE_SUGGEST',
} as const;
/**
 * The union of the values, not of the keys: `'edit_comment_popup'` fits, `'EDIT_COMMENT_POPUP'`
 * does not. `ModalPropsById` is keyed by these values too.
 */
export type ModalId = (typeof ModalId)[keyof typeof ModalId];

/** Dialogs of the additional stack, which may open above the main one. */
export const CalendarModalId = {
  EDIT_CALENDAR_POPUP: 'edit_calendar_popup',
  CREATE_CALENDAR_POPUP: 'create_calendar_popup',
} as const;
/**
 * The ids that `showAdditionalModal` takes, so a dialog of the main stack cannot be opened there
 * by mistake.
 */
export type CalendarModalId = (typeof CalendarModalId)[keyof typeof CalendarModalId];

/**
 * Alerts share this one id and differ only in their props: the question before leaving and the
 * confirmation popup both use it.
 */
export const AlertModalId = { KESTO_ALERT: 'KESTO_ALERT' } as const;
export type AlertModalId = (typeof AlertModalId)[keyof typeof AlertModalId];

/**
 * Bounds the ids that `ModalProps` accepts. One with no line in `ModalPropsById` is still valid,
 * but its props are typed with the common callbacks alone.
 */
export type AnyModalId = ModalId | CalendarModalId | AlertModalId;
