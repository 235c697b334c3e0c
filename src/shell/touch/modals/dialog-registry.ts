import { lazyComponent } from '@/shell/lazy';
import type { DialogRegistry } from './dialog-props';

/** The content of each dialog. Its frame is described in `dialog-frames.ts`. */
export const dialogRegistry: DialogRegistry = {
  CONFROOM_BOOKING_FORM: lazyComponent(() =>
    import('@/components/event-pages/rooms/booking-form/confrooms-booking-form-modal').then(
      (code) => code.ConfroomsBookingFormModal,
    ),
  ),
  CLOUD_LICENSE: lazyComponent(() =>
    import('@/components/event-pages/attachments/terms/cloud-license-modal').then(
      (code) => code.CloudLicenseModal,
    ),
  ),
  add_import_calendar_link_popup: lazyComponent(() =>
    import('@/components/calendars/import/import-popups').then((code) => code.AddImportCalendarLinkPopup),
  ),
  add_import_calendar_popup: lazyComponent(() =>
    import('@/components/calendars/import/import-popups').then((code) => code.AddImportCalendarPopup),
  ),
  create_alternative_time_suggest_popup: lazyComponent(() =>
    import('@/components/attendees/alternative-time/create-alternative-time-suggest-popup').then(
      (code) => code.CreateAlternativeTimeSuggestPopup,
    ),
  ),
  create_calendar_popup: lazyComponent(() =>
    import('@/components/calendars/create/create-calendar-popup').then((code) => code.CreateCalendarPopup),
  ),
  custom_recurrence_popup: lazyComponent(() =>
    import('@/components/event-form/custom-recurrence/custom-recurrence-popup').then(
      (code) => code.CustomRecurrencePopup,
    ),
  ),
  custom_reminders_popup: lazyComponent(() =>
    import('@/components/event-form/reminders/custom-reminders-popup').then(
      (code) => code.CustomRemindersPopup,
    ),
  ),
  decline_comment_popup: lazyComponent(() =>
    import('@/components/event-pages/range-dialogs/reaction-popups').then((code) => code.DeclineCommentPopup),
  ),
  decline_recurrence_popup: lazyComponent(() =>
    import('@/components/event-pages/range-dialogs/reaction-popups').then(
      (code) => code.DeclineRecurrencePopup,
    ),
  ),
  delete_comment_popup: lazyComponent(() =>
    import('@/components/event-pages/range-dialogs/delete-popups').then((code) => code.DeleteCommentPopup),
  ),
  delete_recurrence_popup: lazyComponent(() =>
    import('@/components/event-pages/range-dialogs/delete-popups').then((code) => code.DeleteRecurrencePopup),
  ),
  DROPDOWN_SHARE: lazyComponent(() =>
    import('@/components/sidebar/sharing/dropdown-share').then((code) => code.DropdownShare),
  ),
  edit_calendar_popup: lazyComponent(() =>
    import('@/components/calendars/edit/edit-calendar-popup').then((code) => code.EditCalendarPopup),
  ),
  edit_comment_popup: lazyComponent(() =>
    import('@/components/event-pages/range-dialogs/edit-popups').then((code) => code.EditCommentPopup),
  ),
  edit_recurrence_popup: lazyComponent(() =>
    import('@/components/event-pages/range-dialogs/edit-popups').then((code) => code.EditRecurrencePopup),
  ),
  EVENT_ORGANIZER_CHANGE_FROM_ATTENDEES_RIGHTS_MENU: lazyComponent(() =>
    import('@/components/attendees/organizer/change-event-organizer-modal').then(
      (code) => code.ChangeEventOrganizerModal,
    ),
  ),
  react_event_recurrence_popup: lazyComponent(() =>
    import('@/components/event-pages/range-dialogs/reaction-popups').then(
      (code) => code.ReactionRecurrencePopup,
    ),
  ),
  show_again_popup: lazyComponent(() =>
    import('@/components/controls/show-again/show-again-popup').then((code) => code.ShowAgainPopup),
  ),
  SPEC_PROJECT_ZIRE: lazyComponent(() =>
    import('@/components/vacation/promo-codes/spec-project-zire-modal').then(
      (code) => code.SpecProjectZireModal,
    ),
  ),
  subscribe_calendar_popup: lazyComponent(() =>
    import('@/components/calendars/tutorial/subscribe-calendar-popup').then(
      (code) => code.SubscribeCalendarPopup,
    ),
  ),
  UPDATE_TIMEZONE_SUGGEST: lazyComponent(() =>
    import('../timezone/update-timezone-suggest-popup').then((code) => code.UpdateTimezoneSuggestPopup),
  ),
  TRUECONF_PLUGIN: lazyComponent(() =>
    import('@/components/event-form/call-plugin/trueconf-plugin-popup').then(
      (code) => code.TrueconfPluginPopup,
    ),
  ),
};
