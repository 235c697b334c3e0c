/** Where a new event was started; it reaches the form as the address parameter "createContent". */
export const NewEventSource = {
  NEW_EVENT_BUTTON: 'web_new_event_button',
  COPY_EVENT_BUTTON: 'copy_event_button',
  WEEK_FREE_SPACE: 'web_week_free_space_click',
  MONTH_FREE_SPACE: 'web_month_free_space_click',
  MONTH_PLUS_HOVER: 'month_plus_hover',
  ONBOARDING: 'onboarding',
  DAY_FREE_SPACE: 'free_space_click',
  NEW_EVENT_BUTTON_TOUCH: 'new_event_button',
} as const;
export type NewEventSource = (typeof NewEventSource)[keyof typeof NewEventSource];
