/*
 * Feeds small calendar files through readIcs and checks what survives a faulty event, which time
 * zone a time is read in, and how single times of a series are sorted. Text helpers build the
 * events and zones, and readFile wraps them in a calendar for a reader in Asia/Tokyo. Because that
 * reader is nine hours ahead of UTC and the zone made here only three, the resulting instant tells
 * which of the two was used.
 */
import { expect, it } from 'vitest';
import { readIcs } from './read-ics';

const START = 'DTSTART:20270317T100000Z';
const toEvent = (...lines: string[]) => ['BEGIN:VEVENT', ...lines, 'END:VEVENT'];
/**
 * Both offsets are +0300, so only the recurrence rule decides whether the zone is accepted. If it
 * is, 10:00 becomes 07:00Z; if it is dropped, the reader's zone makes it 01:00Z.
 */
const toZone = (rule: string) => [
  ...['BEGIN:VTIMEZONE', 'TZID:Ours', 'BEGIN:STANDARD', 'DTSTART:16010101T000000'],
  ...['TZOFFSETFROM:+0300', 'TZOFFSETTO:+0300', `RRULE:FREQ=${rule}`, 'END:STANDARD', 'END:VTIMEZONE'],
];

const readFile = (...lines: string[]) =>
  readIcs(['BEGIN:VCALENDAR', ...lines, 'END:VCALENDAR'].join('\r\n'), 'Asia/Tokyo');

/** The odd event, beside one that is sound. */
function read(...lines: string[]) {
  // The sound event comes last, so finding it also proves that reading went on after the odd one.
  // Popping it leaves only what the odd lines produced.
  const { events, skippedCount } = readFile(...lines, ...toEvent('UID:sound', START));
  expect(events.pop()?.input.uid).toBe('sound');
  return { from: events.map(({ input }) => input.from), skippedCount };
}

it.each([
  ['a date that is none', toEvent('UID:odd', 'DTSTART:tomorrow')],
  ['a date before all calendars', toEvent('UID:odd', 'DTSTART:00000000T000000Z')],
  ['a length of millennia', toEvent('UID:odd', START, 'DURATION:P99999999999W')],
  ['a rule that is none', toEvent('UID:odd', START, 'RRULE:FREQ=SOMETIMES')],
  [
    'a rule that would turn into others',
    toEvent('UID:odd', START, 'RRULE:FREQ=MONTHLY;BYDAY=MO,TU;BYSETPOS=-1'),
  ],
  ['a line that is none', toEvent('UID:odd', START, 'nothing')],
  ['thousands of exceptions', toEvent('UID:odd', START, `EXDATE:${Array(10_001).fill('20270318').join()}`)],
])('%s costs the file only its own event', (_name, event) => {
  expect(read(...event)).toEqual({ from: [], skippedCount: 1 });
});

it.each([
  ['of the file', toZone('YEARLY;BYMONTH=3;BYDAY=-1SU'), '2027-03-17T07:00:00.000Z'],
  ['that changes its clocks every second', toZone('SECONDLY'), '2027-03-17T01:00:00.000Z'],
  [
    'that names the Sunday by its dates',
    toZone('YEARLY;BYMONTH=3;BYDAY=SU;BYMONTHDAY=8,9,10,11,12,13,14'),
    '2027-03-17T07:00:00.000Z',
  ],
  [
    'that changes them on a day that never comes',
    toZone('YEARLY;BYMONTH=2;BYDAY=MO;BYSETPOS=99'),
    '2027-03-17T01:00:00.000Z',
  ],
  ['that changes them every day', toZone('YEARLY;BYDAY=MO,TU,WE,TH,FR,SA,SU'), '2027-03-17T01:00:00.000Z'],
  ['that nobody knows', [], '2027-03-17T01:00:00.000Z'],
  ['that everybody knows', [], '2027-03-17T07:00:00.000Z', 'Europe/Moscow'],
])('reads a time in a zone %s', (_name, zone, from, name = 'Ours') => {
  const event = toEvent('UID:odd', `DTSTART;TZID=${name}:20270317T100000`);
  expect(read(...zone, ...event)).toEqual({ from: [from], skippedCount: 0 });
});

it('takes one time of a series for what it is in the file', () => {
  const toTime = (time: string) => [`DTSTART:${time}`, `RECURRENCE-ID:${time}`];
  const [first, second] = [toTime('20270318T100000Z'), toTime('20270319T100000Z')];
  // With a start at 10:00Z, a series until the plain date 20270616 has to run to 23:59 of that
  // day, or its time on that third Wednesday would be lost.
  const { events } = readFile(
    ...toEvent('UID:series', START, 'RRULE:FREQ=MONTHLY;BYDAY=WE;BYSETPOS=3;UNTIL=20270616'),
    ...toEvent('UID:series', 'STATUS:CANCELLED', ...first),
    ...toEvent('UID:series', ...second),
    ...toEvent('UID:alone', ...first),
    ...toEvent('UID:alone', ...second),
    ...toEvent('UID:gone', START, 'STATUS:CANCELLED'),
  );
  const [series, ...alone] = events;
  expect(series?.input.recurrence).toMatchObject({
    weekdays: [{ day: 'WE', offset: 3 }],
    until: '2027-06-16T23:59:00.000Z',
  });
  expect(series?.exdates).toEqual(['2027-03-18T10:00:00.000Z']);
  expect(series?.exceptions.map(({ recurrenceID }) => recurrenceID)).toEqual(['2027-03-19T10:00:00.000Z']);
  // Without a series to belong to, each time gets a uid of its own made from its recurrence id. A
  // third uid here would mean that the cancelled event was kept.
  expect(new Set(alone.map(({ input }) => input.uid)).size).toBe(2);
});
