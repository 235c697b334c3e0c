// What one could write instead: React, FullCalendar's week, and one request for its events.
import { Calendar, type EventInput } from '@fullcalendar/core';
import russian from '@fullcalendar/core/locales/ru';
import timeGrid from '@fullcalendar/timegrid';
import { useEffect, useRef } from 'react';
import { createRoot } from 'react-dom/client';
import { fetchEvents } from './fetch-events';

/**
 * Read once while the script loads, from the address that the benchmark's `visit` puts together.
 */
const token = new URLSearchParams(location.search).get('token') ?? '';

/**
 * FullCalendar calls this with the span that it is about to show, so the request starts when the
 * calendar renders. The fields are renamed to those that it expects.
 */
async function getEvents({ start, end }: { start: Date; end: Date }): Promise<EventInput[]> {
  const events = await fetchEvents(location.origin, token, start, end);
  return events.map(({ title, from, to, fullDay }) => ({ title, start: from, end: to, allDay: fullDay }));
}

function Week() {
  const element = useRef<HTMLDivElement>(null);
  // The calendar needs a real element, which exists once React has mounted the `div`. The empty
  // list of dependencies keeps later renders from building a second one.
  useEffect(() => {
    if (!element.current) return;
    const options = { plugins: [timeGrid], locale: russian, height: '100vh', events: getEvents };
    const calendar = new Calendar(element.current, { ...options, initialView: 'timeGridWeek' });
    calendar.render();
    return () => calendar.destroy();
  }, []);
  return <div ref={element} />;
}

// The page's body comes without a container, so one is made here.
createRoot(document.body.appendChild(document.createElement('div'))).render(<Week />);
