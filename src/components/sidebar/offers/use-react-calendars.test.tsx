/*
 * Checks `useReactCalendars` from two sides. The first test runs it against a served calendar and
 * follows the offers, the hidden uids and the errors after accepting. The second sets the network
 * state to offline, stubs the client's answer and looks at the text of the success toast.
 */
import { act, waitFor } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { startServedCalendar } from '@/client/graphql/testing/served-calendar';
import { createServedClient } from '@/client/graphql/testing/served-client';
import { useAcceptedCalendars, useCalendars } from '@/client/models';
import { networkStatusState } from '@/client/network';
import { hiddenCalendarsState, hideCalendar } from '@/ui/state';
import { notifyStack } from '@/ui/toasts';
import { useReactCalendars } from './use-react-calendars';

afterEach(() => {
  vi.restoreAllMocks();
  // The network state lives outside the tests, so the offline value set below would leak into
  // whatever runs next.
  networkStatusState.set(() => ({ isOnline: true }));
});

it('accepts the offered calendars, hidden ones too, and names one that is gone, whose uid needs escaping', async () => {
  const page = await startServedCalendar();
  const { result } = page.mount(() => ({
    offered: useAcceptedCalendars(useCalendars().calendars).unacceptedCalendars,
    react: useReactCalendars(),
  }));
  await waitFor(() => expect(result.current.offered).not.toEqual([]));
  // The unknown uid goes first, which gives it the field `reactCalendar0` that the checks below
  // read. Its quote and backslash would break the mutation's text if they went in unescaped.
  const calendars = new Set(['no"such\\', ...result.current.offered.map(({ uid }) => uid)]);
  for (const { uid } of result.current.offered) await hideCalendar({ uid });
  const { data, errors } = await act(() => result.current.react({ calendars, status: 'ACCEPT' }));
  expect(data?.reactCalendar0).toBeNull();
  expect(errors).toEqual([{ message: 'no_access', path: ['reactCalendar0'] }]);
  await waitFor(() => expect(result.current.offered).toEqual([]));
  expect(hiddenCalendarsState.get().uids).toEqual([]);
});

it.each([
  ['ACCEPT', 0, 'Календари добавлены. Вы сможете увидеть события из новых календарей'],
  ['ACCEPT', 1, 'Календарь добавлен. Вы сможете увидеть события из нового календаря'],
  ['ACCEPT', 2, undefined],
  ['DECLINE', 0, undefined],
] as const)('offline, tells of %s for two calendars of which %i fail', async (status, failures, text) => {
  networkStatusState.set(() => ({ isOnline: false }));
  const showSuccess = vi.spyOn(notifyStack, 'showSuccess').mockReturnValue(0);
  const aliases = ['reactCalendar0', 'reactCalendar1'];
  // The first `failures` fields come back as null with an error each: for 1, `reactCalendar0`
  // fails and `reactCalendar1` carries a uid.
  const page = createServedClient(async () => ({
    data: Object.fromEntries(
      aliases.map((alias, index) => [alias, index < failures ? null : { uid: alias }]),
    ),
    errors: aliases.slice(0, failures).map((alias) => ({ message: 'no', path: [alias] })),
  }));
  await page.mount(useReactCalendars).result.current({ calendars: new Set(['a', 'b']), status });
  // An undefined `text` stays undefined, which matches a toast that was not shown.
  expect(showSuccess.mock.calls[0]?.[0].comment).toBe(text && `${text}, когда восстановится соединение`);
});
