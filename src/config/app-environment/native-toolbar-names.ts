/** The start address's action that asks for a popup. */
export const LinkOpenMode = { OpenInPopup: 'open_in_popup' } as const;
/**
 * Shares its name with the object, so one import serves as value and as type; here the type allows
 * a single text.
 */
export type LinkOpenMode = (typeof LinkOpenMode)[keyof typeof LinkOpenMode];

export const ToolbarPlace = { TOP_BAR: 'top_bar', NAVIGAION_MENU: 'navigation_menu' } as const;
/**
 * Resolves to 'top_bar' or 'navigation_menu', the texts themselves and not the keys.
 */
export type ToolbarPlace = (typeof ToolbarPlace)[keyof typeof ToolbarPlace];

/** Routes that have a native toolbar of their own. */
export const NativeRouteName = {
  UNKNOWN: 'unknown',
  AGENDA: 'agenda',
  DAY: 'day',
  WEEK: 'week',
  INBOX: 'inbox',
  YEAR: 'year',
  CALCULATE_VACATION: 'calculate_vacation',
  SELECT_VACATION_DATE: 'select_vacation_date',
} as const;
/**
 * Drawn from the object, so a route added there is accepted by getToolbarElementIds without a
 * second edit.
 */
export type NativeRouteName = (typeof NativeRouteName)[keyof typeof NativeRouteName];

/** Functions that the native side calls by name. */
export const NativeHandlerName = {
  SetSelectedDate: 'SetSelectedDate',
  SetSelectView: 'SetSelectView',
  onSelectAgendaView: 'onSelectAgendaView',
  onSelectDayView: 'onSelectDayView',
  onSelectYearView: 'onSelectYearView',
} as const;
/**
 * The values must stay the exact names that the native side calls; changing one breaks that call.
 */
export type NativeHandlerName = (typeof NativeHandlerName)[keyof typeof NativeHandlerName];

/**
 * The year page finds its scroll container by this id.
 */
export const MAIN_TOUCH_CONTAINER_ID = 'MAIN_TOUCH_CONTAINER_ID';

/** Test ids of a route's native toolbar. */
export function getToolbarElementIds(prefix: NativeRouteName | ToolbarPlace) {
  // The prefix keeps toolbars apart: 'week' gives 'week_back_btn', 'top_bar' gives
  // 'top_bar_back_btn'. The endings do not follow the keys, as VIEW_MENU_DAY gives 'week_day', so
  // take ids from here.
  return {
    BACK_BTN: `${prefix}_back_btn`,
    CLOSE_BTN: `${prefix}_close_btn`,
    DATE_PICKER_BTN: `${prefix}_date_picker_btn`,
    CUSTOM: `${prefix}_custom_btn`,
    LABEL: `${prefix}_label`,
    CUSTOM_LABEL: `${prefix}_custom-label`,
    MENU: `${prefix}_menu`,
    VIEW_MENU_DAY: `${prefix}_day`,
    VIEW_MENU_AGENDA: `${prefix}_agenda`,
    VIEW_MENU_ML_EVENTS: `${prefix}_ml_events`,
    OTHER_MENU_INBOX: `${prefix}_inbox`,
    OTHER_MENU_UPDATES: `${prefix}_updates`,
    OTHER_MENU_CALENDARS: `${prefix}_calendars`,
    OTHER_MENU_SETTINGS: `${prefix}_settings`,
    OTHER_MENU_DRAFT: `${prefix}_draft`,
    OTHER_MENU_BIRTHDAY: `${prefix}_birthday`,
    OTHER_MENU_NEW_YEAR: `${prefix}_newYear`,
    VIEW_MENU_YEAR: `${prefix}_year`,
    OTHER_MENU_CONGRATULATION_AI: `${prefix}_congratulationAi`,
  };
}
