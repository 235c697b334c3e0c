/*
 * Checks how a card is painted, by calling getEventCellStyle with a status and a theme and
 * comparing the inline styles it returns. The calendar-coloured looks run on a directly imported
 * module, while the cases for an event's own colour load the module anew under a set of flags. A
 * last case covers the naming of a background as a hex colour.
 */
import { expect, it } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { toUpperHexColor } from './color-arithmetic';
import { type EventCellStyleOptions, getEventCellStyle } from './event-cell-style';

const SKY = '#9EDBFF';
/**
 * SKY in channels is 158, 219, 255, so this accepts stripes that contain the calendar colour at an
 * opacity of 0.4, whatever follows it.
 */
const stripes = expect.stringMatching(/^repeating-linear-gradient\(135deg.*rgba\(158, 219, 255, 0\.4\)/);

it.each<[string, EventCellStyleOptions, object]>([
  ['accepted', {}, { background: 'rgba(158, 219, 255, 0.9)', color: '#004d7a' }],
  ['over', { isPassed: true }, { background: 'rgba(158, 219, 255, 0.4)' }],
  ['over but active', { isPassed: true, isActive: true }, { background: SKY }],
  [
    'declined',
    { eventStatus: 'DECLINED' },
    { background: 'transparent', borderColor: SKY, borderStyle: 'solid' },
  ],
  [
    'tentative',
    { eventStatus: 'TENTATIVE' },
    { background: stripes, borderColor: SKY, borderStyle: 'dashed' },
  ],
  [
    'unanswered',
    { eventStatus: 'NEEDS_ACTION' },
    { background: 'transparent', borderColor: 'var(--kesto--color_text_secondary)' },
  ],
  [
    'unanswered and tapped',
    { eventStatus: 'NEEDS_ACTION', isActive: true },
    { background: SKY, borderColor: 'initial' },
  ],
])('paints a card that is %s', (_name, options, expected) => {
  // The options are spread last, so a row's status replaces ACCEPTED. toMatchObject lets a row
  // name just the properties it is about.
  expect(
    getEventCellStyle({ calendarColor: SKY, eventStatus: 'ACCEPTED', ...options }, 'light').inlineStyles,
  ).toMatchObject(expected);
});

it('swaps the two colours in the dark', () => {
  // toEqual also proves that an accepted card gets no border properties.
  expect(getEventCellStyle({ calendarColor: SKY, eventStatus: 'ACCEPTED' }, 'dark').inlineStyles).toEqual({
    background: 'rgba(0, 77, 122, 0.9)',
    color: SKY,
  });
});

it.each<[string[], EventCellStyleOptions, boolean]>([
  [[], { eventColor: 'G05' }, false],
  [['event-colors-enabled'], { eventColor: 'G05' }, true],
  [['event-colors-enabled'], { eventColor: 'G15' }, false],
  [['event-colors-enabled', 'event-color-solid-tokens-enabled'], { eventColor: 'G15' }, true],
  [['event-colors-enabled', 'event-color-solid-tokens-enabled'], { eventColor: 'G19' }, false],
  [['event-colors-enabled'], { eventColor: 'G05', eventStatus: 'NEEDS_ACTION' }, false],
  [
    ['event-colors-enabled', 'nonaccepted-event-color-enabled'],
    { eventColor: 'G05', eventStatus: 'NEEDS_ACTION' },
    true,
  ],
])('with %j the own colour of %j shows: %s', async (flags, options, isShown) => {
  // The set of tokens on offer is built while its module loads, so the flags must be in place
  // before the import.
  const code = await loadWithFlags(
    Object.fromEntries(flags.map((flag) => [flag, true])),
    () => import('./event-cell-style'),
  );
  const { showEventColor, inlineStyles } = code.getEventCellStyle(
    { eventStatus: 'ACCEPTED', ...options },
    'light',
  );
  // Both signs must agree: the reported flag and the text colour taken from the token's variable.
  expect([showEventColor, inlineStyles.color === 'var(--textColor)']).toEqual([isShown, isShown]);
});

it('names a colour in capitals, and what is none black', () => {
  const colors = [
    '#7b9aff',
    'rgb(123, 154, 255)',
    'var(--backgroundColor)',
    'linear-gradient(rgb(1, 2, 3), red)',
  ];
  // The gradient contains a readable rgb() part, yet the text as a whole is no colour and so gives
  // black.
  expect(colors.map(toUpperHexColor)).toEqual(['#7B9AFF', '#7B9AFF', '#000000', '#000000']);
});
