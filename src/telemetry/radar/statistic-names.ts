/** Forms and fields, as statistics name them. */
export const ERadarTFeatures = {
  CREATE_FORM: 'create',
  EDIT_FORM: 'edit',
  MORE_BUTTON: 'more',
  DESCRIPTION_INPUT: 'description',
  TITLE_INPUT: 'title',
  CROSS_BUTTON: 'cross',
  CALENDARS: 'calendars',
  ATTENDEES: 'attendees',
  SUGGESTS: 'suggests',
  EVENT_LOCATION_INPUT: 'event-location',
  EVENT_LOCATION_GEO: 'event-location-geo',
  PHONE: 'phone',
  REMINDER_SELECT: 'reminder-select',
  REMINDER_TIME: 'reminder-time',
  REMINDER_TYPE: 'reminder-type',
  CUSTOM_REMINDER: 'custom-reminder',
  REMINDER_ADD_BUTTON: 'reminder-add-button',
  REMINDER_DELETE_BUTTON: 'reminder-delete-button',
  CALL_CREATE_BUTTON: 'call-create-button',
  CALL_COPY_BUTTON: 'call-copy-button',
  CALL_HELP: 'call-help',
  DATE_FROM: 'date-from',
  DATE_TO: 'date-to',
  TIME_FROM: 'time-from',
  TIME_TO: 'time-to',
  NEXT_24_HOURS: 'next-24-hours',
  FULL_DAY: 'fullday',
  REPEAT_EVENT: 'repeat-event',
  SYMBOL_COUNTER: 'symbol-counter',
  SEND_TO_ALL: 'send-to-all',
  OPEN_ATTACH: 'attach',
  OPEN_MESSAGE: 'message',
} as const;

/** The recurrence that somebody chose in the form. */
export const ERepeatEventValues = {
  NEVER: 'never',
  EVERYDAY: 'everyday',
  EVERYWEEK: 'everyweek',
  EVERYMONTH: 'everymonth',
  EVERYMONTHWEEKDAY: 'everymonthweekday',
  EVERYYEAR: 'everyyear',
  WEEKDAYS: 'weekdays',
} as const;

/** "click" alone, or "click_title" with a target. */
function createAction(action: string): (target?: string) => string {
  // The action is fixed when the table is built and the target comes with each call. An empty
  // target counts as none, so `createAction('click')('')` gives "click" without a trailing
  // underscore.
  return (target) => (target ? `${action}_${target}` : action);
}

/**
 * Every entry but `reinvite` is a function and must be called even without a target: `click()`
 * gives "click", while `click` alone would hand over the function. The two click entries are not
 * interchangeable: for "custom-reminder", `click` gives "click_custom-reminder" and `clk` gives
 * "custom-reminder_clk".
 */
export const ERadarActions = {
  render: createAction('render'),
  success: createAction('success'),
  reject: createAction('reject'),
  submit: createAction('submit'),
  click: createAction('click'),
  mouseEnter: createAction('mouseenter'),
  open: createAction('open'),
  close: createAction('close'),
  select: createAction('select'),
  delete: createAction('delete'),
  cancel: createAction('cancel'),
  /** Here the target comes first. */
  clk: (target?: string) => (target ? `${target}_clk` : 'clk'),
  reinvite: 'reinvite',
} as const;

/** Call links. */
export const RadarCallNames = {
  CREATE_CALL_CLICK_NEW_FORM: 'new_form_create_call_click',
  CREATE_CALL_CLICK: 'create_call_click',
  CREATE_CALL_SUCCESS: 'create_call_success',
  CALL_COPY_CLICK: 'new_form_copy_call_link',
  CALL_DELETE_CLICK: 'new_form_delete_call_link',
  CALL_LINK_CLICK: 'new_form_open_call_link',
  CALL_PASTE_ANOTHER_URL: 'new_form_paste_another_url',
  CALL_MENU_OPEN: 'create_call_menu_open',
  CREATE_EVENT_WITH_CALL: 'create_with_call',
  CREATE_EVENT_WITH_CALL_NEW_FORM: 'new_form_create_with_call',
  CTRL_V: 'edit_click_ctrl_v',
} as const;

/**
 * Complete names, used as they stand: there is no place for a form or a target. `as const` keeps
 * the exact texts in the types, so a misspelt name can be caught where a type is derived from
 * them.
 */
export const RadarEmoji = {
  CLICK_EMOJI: 'click_emoji_calendar',
  CHOICE_EMOJI: 'choice_emoji_calendar',
} as const;

/**
 * Key and text differ: the text has "old" in it, the key does not. Search for the text when
 * following this statistic.
 */
export const RadarApiError = {
  FAILED_GET_USER_CACHE: 'failed_get_old_user_cache',
} as const;

/** The same statistic for each form: "create_click_title", "edit_click_title". */
export function formRadarCreator(name: string): (form: string) => string {
  // The form comes first here, where `createAction` puts the action first. An empty name leaves
  // the form alone, so `formRadarCreator('')('edit')` gives "edit". The form itself is not checked
  // and must not be empty: "" with "render" would give "_render".
  return (form) => (name ? `${form}_${name}` : form);
}

/**
 * Each entry waits for a form, for which `ERadarTFeatures` has "create" and "edit". The texts are
 * written out here, so a change in `ERadarTFeatures` or `ERadarActions` does not reach them,
 * although `clickLocation('edit')` now equals "edit_" followed by
 * `ERadarActions.click(ERadarTFeatures.EVENT_LOCATION_INPUT)`. Keys are no guide to the texts:
 * `openMessage` and `openAttach` say "click", and `changeReminderType` has no verb at all.
 * Renaming a key leaves the statistics as they are; changing a text starts a new name, and the
 * service looks names up by exact text when it decides what the native analytics get.
 */
export const EFormRadarNames = {
  renderForm: formRadarCreator('render'),
  successForm: formRadarCreator('success'),
  rejectForm: formRadarCreator('reject'),
  submitForm: formRadarCreator('submit'),
  cancelForm: formRadarCreator('cancel'),
  clickMoreForm: formRadarCreator('click_more'),
  clickDescription: formRadarCreator('click_description'),
  clickTitle: formRadarCreator('click_title'),
  clickCross: formRadarCreator('click_cross'),
  clickCalendars: formRadarCreator('click_calendars'),
  clickAttendees: formRadarCreator('click_attendees'),
  clickLocation: formRadarCreator('click_event-location'),
  renderLocationGeo: formRadarCreator('render_event-location-geo'),
  clickLocationGeo: formRadarCreator('click_event-location-geo'),
  renderPhone: formRadarCreator('render_phone'),
  clickPhone: formRadarCreator('click_phone'),
  clickReminderAdd: formRadarCreator('click_reminder-add-button'),
  clickReminderDelete: formRadarCreator('click_reminder-delete-button'),
  clickReminderSelect: formRadarCreator('click_reminder-select'),
  changeReminderType: formRadarCreator('reminder-type'),
  changeReminderInterval: formRadarCreator('reminder-time'),
  customReminderClick: formRadarCreator('custom-reminder_clk'),
  clickDateFrom: formRadarCreator('click_date-from'),
  clickDateTo: formRadarCreator('click_date-to'),
  clickTimeFrom: formRadarCreator('click_time-from'),
  clickTimeTo: formRadarCreator('click_time-to'),
  clickNext24Hours: formRadarCreator('click_next-24-hours'),
  clickFullDay: formRadarCreator('click_fullday'),
  openAttendees: formRadarCreator('open_attendees'),
  closeAttendees: formRadarCreator('close_attendees'),
  deleteAttendee: formRadarCreator('delete_attendees'),
  selectAttendee: formRadarCreator('select_attendees'),
  clickSuggest: formRadarCreator('click_suggests'),
  renderSuggests: formRadarCreator('render_suggests'),
  clickRecurrenceEvent: formRadarCreator('click_repeat-event'),
  renderSymbolCounterError: formRadarCreator('render_symbol-counter'),
  clickSendToAll: formRadarCreator('click_send-to-all'),
  openMessage: formRadarCreator('click_message'),
  openAttach: formRadarCreator('click_attach'),
} as const;
