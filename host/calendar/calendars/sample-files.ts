/*
 * Writes small calendar files, and some that are meant to be refused, as text with CRLF line ends.
 * Each entry of the map holds a function, so the text is made when asked for and its dates are
 * counted from that moment.
 */
import { addDays } from 'date-fns';

/** Links to this host are answered without a network. */
export const SAMPLES_ORIGIN = 'https://calendars.korvalo.example';

export const MAX_BYTES = 30 * 1024 * 1024;
export const MAX_EVENTS = 10_000;

const toFile = (lines: string[]) =>
  ['BEGIN:VCALENDAR', 'VERSION:2.0', 'PRODID:-//Korvalo//Samples//RU', ...lines, 'END:VCALENDAR'].join(
    '\r\n',
  );
const toEvent = (uid: string, lines: string[]) => ['BEGIN:VEVENT', `UID:${uid}`, ...lines, 'END:VEVENT'];

const getDay = (fromToday: number) =>
  addDays(Date.now(), fromToday).toISOString().slice(0, 10).replaceAll('-', '');
const at = (fromToday: number, time: string) => `;TZID=Europe/Moscow:${getDay(fromToday)}T${time}00`;

/** A series with a day left out and a day moved, and a trip of two days. */
function writeTimetable(): string {
  // Every second day from day -4 gives -4, -2, 0, 2 and 4, so the day left out (4) and the day
  // moved (2) both fall on real times of the series. Their 20:00 must match its start.
  return toFile([
    ...toEvent('swimming', [
      'SUMMARY:Бассейн',
      `DTSTART${at(-4, '2000')}`,
      `DTEND${at(-4, '2100')}`,
      'RRULE:FREQ=DAILY;INTERVAL=2;COUNT=30',
      `EXDATE${at(4, '2000')}`,
    ]),
    ...toEvent('swimming', [
      'SUMMARY:Бассейн: заплыв на время',
      `RECURRENCE-ID${at(2, '2000')}`,
      `DTSTART${at(2, '1900')}`,
      `DTEND${at(2, '2030')}`,
    ]),
    ...toEvent('camp', ['SUMMARY:Сборы', `DTSTART;VALUE=DATE:${getDay(5)}`, `DTEND;VALUE=DATE:${getDay(7)}`]),
  ]);
}

function writeCrowded(): string {
  const start = `DTSTART;VALUE=DATE:${getDay(0)}`;
  // The numbers serve as uids, because events with the same uid would be merged into one on
  // reading and the file would no longer exceed the limit.
  return toFile(
    Array.from({ length: MAX_EVENTS + 1 }, (_unused, number) => toEvent(String(number), [start])).flat(),
  );
}

/** One that can be imported, and one for each refusal. */
export const sampleFiles = new Map([
  ['timetable.ics', { about: 'Расписание бассейна', write: writeTimetable }],
  ['broken.ics', { about: 'Не календарь', write: () => '<html></html>' }],
  ['heavy.ics', { about: 'Слишком тяжёлый файл', write: () => ' '.repeat(MAX_BYTES + 1) }],
  ['crowded.ics', { about: 'Слишком много событий', write: writeCrowded }],
]);
