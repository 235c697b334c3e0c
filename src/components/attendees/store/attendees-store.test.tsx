import { beforeEach, expect, it, vi } from 'vitest';
import { type FormAttendee, virtualAttendeeFromEmail } from '@/components/form-model';
import { Access } from '@/config';
import {
  createAttendee,
  createAttendees,
  deleteAllAttendees,
  deleteAttendee,
  fetchFreeBusySuccess,
  followEventAttendees,
  openFormAttendees,
  reset,
  searchAttendees,
  selectAttendee,
  setInputValue,
  setUserAndCalendarReducer,
  toggleFreeBusyVisible,
} from './attendees-actions';
import { attendeesState } from './attendees-state';

const search = vi.hoisted(() => vi.fn());
vi.mock('../contacts/attendee-search-source', () => ({ attendeeSearchSource: { search } }));

const person = (email: string, status?: string) => virtualAttendeeFromEmail({ email, status });
const me = { ...person('me@x.ru'), isOrganizer: true };
const state = () => attendeesState.get();
const emails = (people: readonly FormAttendee[] = state().selected) => people.map(({ email }) => email);
const open = (...guests: FormAttendee[]) =>
  openFormAttendees({ attendees: [me, ...guests], attendeesCount: guests.length + 1, deletedAttendees: [] });

beforeEach(async () => void (await open()));

it('keeps those who were entered before the user was known, but not the user', async () => {
  await reset();
  await createAttendees(['ivan@x.ru', me.email]);
  await setUserAndCalendarReducer({ owner: me, userEmail: me.email });
  expect(emails()).toEqual(['ivan@x.ru']);
  expect(state()).toMatchObject({ organizer: { email: me.email }, attendeesCount: 2 });
});

it('takes one address for one person, and the name from the search', async () => {
  search.mockResolvedValue([
    { ...person('Ivan@x.ru'), name: 'Иван' },
    person('ME@x.ru'),
    person('olga@x.ru'),
  ]);
  await searchAttendees({ email: me.email });
  await createAttendees(['ivan@x.ru', 'IVAN@x.ru', 'Me@x.ru']);
  await createAttendee({ email: 'ivan@X.ru' });
  expect(state()).toMatchObject({ selected: [{ email: 'Ivan@x.ru', name: 'Иван' }], attendeesCount: 2 });
  expect(emails(state().searchedFiltered)).toEqual(['olga@x.ru']);
});

it('gives the chosen one of two people at one address their own name', async () => {
  const [desk, boss] = ['Приёмная', 'Олег'].map((name) => ({ ...person('office@x.ru'), name }));
  search.mockResolvedValue([desk, boss]);
  await searchAttendees({ email: me.email });
  if (boss) await selectAttendee(boss);
  expect(state().selected).toMatchObject([{ name: 'Олег' }]);
});

it('keeps the count and the spelling of somebody who is removed and comes back', async () => {
  await open(person('Ivan@x.ru'));
  await deleteAttendee(person('ivan@x.ru'));
  await createAttendee({ email: 'ivan@x.ru' });
  expect(state()).toMatchObject({ selected: [{ email: 'Ivan@x.ru' }], deleted: [], attendeesCount: 2 });
  await deleteAttendee(person('ivan@x.ru'));
  await deleteAttendee(person('ivan@x.ru'));
  expect(state()).toMatchObject({ selected: [], deleted: ['Ivan@x.ru'], attendeesCount: 1 });
});

it('remembers whom "remove all" removed, but not for the next event', async () => {
  await open(person('a@x.ru'), person('b@x.ru'));
  await deleteAllAttendees();
  expect(state()).toMatchObject({ deleted: ['a@x.ru', 'b@x.ru'], attendeesCount: 1 });
  await open(person('a@x.ru'));
  expect(state().deleted).toEqual([]);
});

it("lets a calendar's owner be a guest again once another calendar is chosen", async () => {
  await createAttendee({ email: 'boss@x.ru' });
  const boss = { owner: { email: 'boss@x.ru' }, userEmail: me.email };
  await setUserAndCalendarReducer(boss);
  await setUserAndCalendarReducer(boss);
  expect(state()).toMatchObject({ selected: [], attendeesCount: 1 });
  await setUserAndCalendarReducer({ owner: me, userEmail: me.email });
  await createAttendee({ email: 'boss@x.ru' });
  expect(state()).toMatchObject({
    selected: [{ email: 'boss@x.ru', isOrganizer: false }],
    attendeesCount: 2,
  });
  await setUserAndCalendarReducer({ owner: { email: 'olga@x.ru' }, userEmail: me.email });
  expect(emails()).toEqual(['boss@x.ru']);
});

it('takes the people as the form has them, and keeps who is busy at its hour', async () => {
  await open(person('a@x.ru', 'busy'), person('b@x.ru', 'free'));
  await setInputValue('ол');
  const attendees = [me, person('A@x.ru', 'accepted'), person('new@x.ru')];
  const people = { attendees, attendeesCount: 10, deletedAttendees: ['b@x.ru'] };
  await followEventAttendees({ ...people, answered: [] });
  expect(state()).toMatchObject({
    selected: [{ email: 'A@x.ru', status: 'busy' }, { email: 'new@x.ru' }],
    deleted: ['b@x.ru'],
    attendeesCount: 10,
    visibleBusyCount: 1,
    inputValue: 'ол',
  });
  await followEventAttendees({ ...people, answered: attendees });
  expect(state()).toMatchObject({ selected: [{ status: 'accepted' }, {}], visibleBusyCount: 0 });
});

it('knows whether the organizer is busy, whoever tells anew who that is', async () => {
  const busyMe = { ...me, status: 'busy' };
  await openFormAttendees({ attendees: [busyMe], attendeesCount: 1, deletedAttendees: [] });
  const people = { attendees: [person('a@x.ru')], attendeesCount: 2, deletedAttendees: [], answered: [] };
  await followEventAttendees({ ...people, organizer: me });
  expect(state()).toMatchObject({ organizer: { status: 'busy' }, visibleBusyCount: 1 });
  await setUserAndCalendarReducer({ owner: me, userEmail: me.email });
  expect(state()).toMatchObject({ organizer: { status: 'busy' }, visibleBusyCount: 1 });
  await setUserAndCalendarReducer({ owner: { email: 'boss@x.ru' }, userEmail: me.email });
  expect(state()).toMatchObject({ organizer: { status: undefined }, visibleBusyCount: 0 });
});

it('drops a late answer of the search, and offers nobody after a failure', async () => {
  let answerLate: (people: FormAttendee[]) => void = () => {};
  search.mockReturnValueOnce(
    new Promise((resolve) => {
      answerLate = resolve;
    }),
  );
  search.mockResolvedValueOnce([person('oleg@x.ru')]).mockRejectedValueOnce(new Error('offline'));
  const late = searchAttendees({ email: me.email, text: 'о' });
  await searchAttendees({ email: me.email, text: 'ол' });
  answerLate([person('orlov@x.ru')]);
  await late;
  expect(emails(state().searchedFiltered)).toEqual(['oleg@x.ru']);
  await searchAttendees({ email: me.email, text: 'оле' });
  expect(state().searchedFiltered).toEqual([]);
});

it('tells the busy from the free, and leaves answers and the unknown alone', async () => {
  const at = (hour: number) => new Date(Date.UTC(2027, 2, 17, hour));
  const busy = (email: string, from: number, to: number) => ({
    email,
    freebusy: [{ from: at(from).toISOString(), to: at(to).toISOString() }],
  });
  await open(
    person('Busy@x'),
    person('before@x'),
    person('no@x', 'declined'),
    person('unknown@x', 'free'),
    person('hidden@x'),
  );
  await toggleFreeBusyVisible({ email: 'hidden@x' });
  await toggleFreeBusyVisible({ email: me.email });
  await fetchFreeBusySuccess({
    freeBusy: [
      busy('busy@x', 9, 11),
      busy('before@x', 9, 10),
      busy('no@x', 9, 11),
      busy('hidden@x', 9, 11),
      busy(me.email, 10, 11),
    ],
    eventInterval: { from: at(10), to: at(11) },
    access: Access.FULL,
  });
  expect(state().selected.map(({ status }) => status)).toEqual([
    'busy',
    'free',
    'declined',
    undefined,
    'busy',
  ]);
  expect(state()).toMatchObject({ visibleBusyCount: 2, isSuggestsShown: true });
});
