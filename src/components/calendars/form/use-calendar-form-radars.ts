/*
 * Builds the handlers that report what is done in a calendar form. They carry the prefix and
 * calendar type inside, so the form can call them without knowing either.
 */
import { useMemo } from 'react';
import type { AccessInput, CalendarType } from '@/config';
import type { VexorParams } from '@/foundation/page';
import { getVexor } from '@/telemetry/radar';

function createRadars(prefix: string, calendarType: CalendarType | undefined) {
  // The calendar type is added after the spread, so params cannot replace it.
  const send = (name: string, params?: VexorParams) =>
    getVexor().send(name, { ...params, dwh: { calendarType } });
  // Gives a handler, not a report: 'click_title' under 'import_calendar' sends
  // 'import_calendar_click_title' when called.
  const plain = (suffix: string) => () => send(`${prefix}_${suffix}`);
  const byAccess = (action: string) => (access: AccessInput) =>
    send(`${prefix}_attendee_${access.toLowerCase()}_${action}`);

  return {
    clickTitle: plain('click_title'),
    clickColor: plain('click_color'),
    clickDescription: plain('click_description'),
    clickFreeBusy: plain('click_freebusy'),
    // Has no prefix, so the name is the same from whichever form it is sent.
    clickCopyCalDavLink: () => send('copy_caldav_link_click'),
    reminders: {
      // The type becomes the key: 15 with 'Minutes' is sent as { minutes: 15 }.
      changeReminderInterval: (value: number, type: string) =>
        send(`${prefix}_reminder-time`, { i: { [type.toLowerCase()]: value } }),
      changeReminderType: (type: string) => send(`${prefix}_reminder-type`, { i: type }),
      clickReminderAdd: plain('reminder_add'),
      clickReminderDelete: plain('reminder_delete'),
      clickReminderSelect: plain('reminder_click'),
      clickCustomReminder: plain('custom-reminder_clk'),
    },
    attendees: {
      openAttendees: byAccess('open'),
      closeAttendees: byAccess('close'),
      deleteAttendee: byAccess('delete'),
      selectAttendee: byAccess('select'),
    },
  };
}

export type CalendarFormRadars = ReturnType<typeof createRadars>;

/**
 * The set keeps its identity until the prefix or type changes.
 */
export function useCalendarFormRadars(prefix: string, calendarType?: CalendarType): CalendarFormRadars {
  return useMemo(() => createRadars(prefix, calendarType), [prefix, calendarType]);
}
