// The calendars that one could take instead, each holding the same events.
import 'temporal-polyfill/global';
import 'react-big-calendar/lib/css/react-big-calendar.css';
import '@schedule-x/theme-default/dist/index.css';
import { Calendar as FullCalendar } from '@fullcalendar/core';
import timeGrid from '@fullcalendar/timegrid';
import { createCalendar, createViewDay, createViewWeek } from '@schedule-x/calendar';
import { format, getDay, startOfWeek } from 'date-fns';
import { Calendar as BigCalendar, dateFnsLocalizer } from 'react-big-calendar';
import { createRoot } from 'react-dom/client';
import type { Meeting } from './crowd';

type Show = (view: 'day' | 'week', day: string) => void;

/**
 * Each function sets its calendar up in the root and returns what moves it to a view and day. The
 * key is the name that startRival is given.
 */
const rivals: Record<string, (root: HTMLElement, meetings: Meeting[]) => Show> = {
  FullCalendar(root, events) {
    const options = { plugins: [timeGrid], initialView: 'timeGridDay', firstDay: 1, height: '100vh', events };
    const calendar = new FullCalendar(root, options);
    calendar.render();
    return (view, day) => calendar.changeView(view === 'day' ? 'timeGridDay' : 'timeGridWeek', day);
  },
  'schedule-x'(root, meetings) {
    // Meetings hold epoch milliseconds; schedule-x is given Temporal values in UTC, the zone the
    // meetings are laid out in.
    const toTime = (time: number) => Temporal.Instant.fromEpochMilliseconds(time).toZonedDateTimeISO('UTC');
    const events = meetings.map((meeting) => ({
      ...meeting,
      start: toTime(meeting.start),
      end: toTime(meeting.end),
    }));
    const calendar = createCalendar({
      views: [createViewDay(), createViewWeek()],
      isResponsive: false,
      events,
    });
    calendar.render(root);
    // Reflect.get returns any, so the compiler does not check these inner names; a change of them
    // in the library shows only at run time.
    const { calendarState, datePickerState } = Reflect.get(calendar, '$app');
    return (view, day) => {
      datePickerState.selectedDate.value = Temporal.PlainDate.from(day);
      calendarState.setView(view, datePickerState.selectedDate.value);
    };
  },
  'react-big-calendar'(element, meetings) {
    const events = meetings.map((meeting) => ({
      ...meeting,
      start: new Date(meeting.start),
      end: new Date(meeting.end),
    }));
    // date-fns begins weeks on Sunday unless told otherwise; with 1, Wednesday 2030-03-06 gives
    // Monday 2030-03-04.
    const fromMonday = (date: Date) => startOfWeek(date, { weekStartsOn: 1 });
    const localizer = dateFnsLocalizer({ format, getDay, startOfWeek: fromMonday, locales: {} });
    // Built once and spread into every render, so events and localizer stay the same objects when
    // only view and date change.
    const fixed = { events, localizer, style: { height: '100vh' }, onView: () => {}, onNavigate: () => {} };
    const root = createRoot(element);
    // A date alone is read as midnight UTC, so it falls on the named day only where the page's
    // zone is not behind UTC.
    return (view, day) => root.render(<BigCalendar {...fixed} view={view} date={new Date(day)} />);
  },
};

Object.assign(window, {
  startRival(name: string, meetings: Meeting[]) {
    Object.assign(window, {
      show: rivals[name]?.(document.body.appendChild(document.createElement('div')), meetings),
    });
  },
});
