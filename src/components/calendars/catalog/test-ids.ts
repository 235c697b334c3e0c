/**
 * Gives the test ids of the catalogue and its footer one home, shared by the components that
 * render them. Thanks to `as const` the values are readonly literals, so a mistyped key fails to
 * compile.
 */
export const PUBLIC_CALENDARS_TEST_IDS = {
  FOOTER_NEW_WEB: 'public-calendars-footer-new-web',
  FOOTER_TOUCH: 'public-calendars-footer-touch',
  FOOTER_SAVE_BUTTON: 'public-calendars-footer-save-button',
  FOOTER_SKIP_BUTTON: 'public-calendars-footer-skip-button',
  FOOTER_CANCEL_BUTTON: 'public-calendars-footer-cancel-button',
  CATEGORY_CONTAINER: 'public-calendars-category-container',
  CATEGORY_TITLE: 'public-calendars-category-title',
  CALENDAR_ITEM: 'public-calendars-calendar-item',
  CALENDAR_TITLE: 'public-calendars-calendar-title',
  CATEGORIES_WRAPPER: 'public-calendars-categories-wrapper',
  CALENDARS_WRAPPER: 'public-calendars-calendars-wrapper',
} as const;
