/** Values of `event_UI` in the log's "ui event" lines. One that ends in a colon is followed by a value. */
export const UI_ACTION_LOG_TEXTS = {
  clickSaveButton: 'click save button',
  clickCloseButton: 'click delete event',
  clickViewModeTab: 'click the View Mode tab: ',
  clickFreeBusy: 'click free busy: ',
  clickCopyEvent: 'click copy event',
  clickNewEvenButton: 'click the new event button',
  onNextClick: 'on next click',
  onPrevClick: 'on prev click',
  clickCalendarAdd: 'click calendar add',
  clickCalendarCreate: 'click calendar create',
  clickCalendarUpdate: 'click calendar update',
  clickOpenEventForm: 'click open event form',
} as const;
