/*
 * Runs getFooterVisibility over a table of events and compares the names of the flags that come
 * out true, joined in the order of the returned object. A row states only what differs from an
 * accepted event with WRITE access that ends in 2100.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import type { FooterFacts } from './get-footer-visibility';

const ownTimezone = process.env.TZ;

beforeEach(() => {
  // In the row with a fixed time, the end at midnight UTC on the 18th is 17:00 on the 17th here,
  // an hour before that row's now. The booking stays open only if a full-day end is read as a
  // calendar date.
  process.env.TZ = 'America/Los_Angeles';
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  // Assigning undefined would store the text "undefined", so a variable that was not set has to be
  // deleted.
  if (ownTimezone === undefined) delete process.env.TZ;
  else process.env.TZ = ownTimezone;
});

type Case = Partial<FooterFacts['event']> &
  Partial<Pick<FooterFacts, 'isGone' | 'isChanged'>> & { flags?: string[]; now?: string };

const own = { access: 'FULL', isOrganizer: true } as const;
const room = { ...own, isConfroom: true };
const unanswered = { status: 'NEEDS_ACTION' } as const;

it.each<[string, Case, string]>([
  ['an own event', own, 'Submit Deleted'],
  ['one that others have closed or deleted', { ...own, isGone: true }, 'Submit'],
  ['a read-only one', { access: 'READ', isChanged: true }, ''],
  ['an invitation, even a changed one', { ...unanswered, isChanged: true }, 'AcceptButtons Intersecting'],
  ['an answered one', {}, 'AcceptButtons'],
  ['an answered and changed one', { isChanged: true }, 'Submit'],
  ['one found in mail', { source: 'ML' }, 'Submit Deleted'],
  ['a booked room', room, 'EditConfroom Deleted'],
  ['a room booked for yesterday', { ...room, to: new Date(0) }, ''],
  [
    'a room booked for the whole of this day, west of Greenwich',
    { ...room, fullDay: true, to: new Date('2027-03-18T00:00Z'), now: '2027-03-17T18:00-07:00' },
    'EditConfroom Deleted',
  ],
  ['an invitation to a room', { isConfroom: true }, 'AcceptButtons EditConfroom EditConfroomInMoreParams'],
  ['an invitation where deleting declines', { flags: ['delete-is-decline'] }, 'AcceptButtons Deleted'],
  [
    'a declined one there',
    { status: 'DECLINED', flags: ['delete-is-decline', 'hide-delete-btn-for-declined'] },
    'AcceptButtons',
  ],
  [
    'an own event with a button for deleting',
    { ...own, flags: ['delete-event-btn-separate'] },
    'Submit Deleted DeleteEventButtonSeparated',
  ],
])('%s', async (_name, { isGone = false, isChanged = false, flags = [], now, ...traits }, expected) => {
  // Faking Date alone leaves real timers running while the module loads.
  if (now) vi.useFakeTimers({ now: Date.parse(now), toFake: ['Date'] });
  // The flags are module constants, so the function is imported here for each row; the top of the
  // file takes only a type.
  const { getFooterVisibility } = await loadWithFlags(
    Object.fromEntries(flags.map((flag) => [flag, true])),
    () => import('./get-footer-visibility'),
  );
  const event: FooterFacts['event'] = {
    access: 'WRITE',
    source: 'WEB',
    status: 'ACCEPTED',
    to: new Date(2100, 0),
    fullDay: false,
    isOrganizer: false,
    isConfroom: false,
    customProps: null,
    ...traits,
  };
  const shown = getFooterVisibility({
    event,
    isGone,
    status: event.status,
    isChanged,
    intersectingCount: 1,
    isExistFreeBusyButton: false,
  });
  // Shortens the names for the table: isShowDeleted becomes Deleted, and
  // isEditConfroomShownInMoreParams becomes EditConfroomInMoreParams.
  const names = Object.entries(shown).flatMap(([name, isShown]) =>
    isShown ? name.replace(/^is(Show)?|Shown/g, '') : [],
  );
  expect(names.join(' ')).toBe(expected);
});
