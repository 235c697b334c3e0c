import { expect, it } from 'vitest';
import { readIcs } from './read-ics';

const START = 'DTSTART:20270317T100000Z';
const toEvent = (...lines: string[]) => ['BEGIN:VEVENT', ...lines, 'END:VEVENT'];
const toZone = (rule: string) => [
  ...['BEGIN:VTIMEZONE', 'TZID:Ours', 'BEGIN:STANDARD', 'DTSTART:16010101T000000'],
  ...['TZOFFSETFROM:+0300', 'TZOFFSETTO:+0300', `RRULE:FREQ=${rule}`, 'END:STANDARD', 'END:VTIMEZONE'],
];

/** The odd event, beside one that is sound. */
function read(...lines: string[]) {
  const sound = toEvent('UID:sound', START);
  const { events, skippedCount } = readIcs(
    ['BEGIN:VCALENDAR', ...lines, ...sound, 'END:VCALENDAR'].join('\r\n'),
  );
  expect(events.pop()?.input.uid).toBe('sound');
  return { from: events.map(({ input }) => input.from), skippedCount };
}

it.each([
  ['a date that is none', toEvent('UID:odd', 'DTSTART:tomorrow')],
  ['a date before all calendars', toEvent('UID:odd', 'DTSTART:00000000T000000Z')],
  ['a length of millennia', toEvent('UID:odd', START, 'DURATION:P99999999999W')],
  ['a rule that is none', toEvent('UID:odd', START, 'RRULE:FREQ=SOMETIMES')],
  ['a line that is none', toEvent('UID:odd', START, 'nothing')],
  ['thousands of exceptions', toEvent('UID:odd', START, `EXDATE:${Array(10_001).fill('20270318').join()}`)],
])('%s costs the file only its own event', (_name, event) => {
  expect(read(...event)).toEqual({ from: [], skippedCount: 1 });
});

it.each([
  ['of the file', toZone('YEARLY;BYMONTH=3;BYDAY=-1SU'), '2027-03-17T07:00:00.000Z'],
  ['that changes its clocks every second', toZone('SECONDLY'), '2027-03-17T10:00:00.000Z'],
  ['that nobody knows', [], '2027-03-17T10:00:00.000Z'],
])('reads a time in a zone %s', (_name, zone, from) => {
  const event = toEvent('UID:odd', 'DTSTART;TZID=Ours:20270317T100000');
  expect(read(...zone, ...event)).toEqual({ from: [from], skippedCount: 0 });
});
