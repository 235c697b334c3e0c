/*
 * Runs the search hook and the shared search through the real sources and mappers, with only the
 * client, the sign-in service and the app check replaced. Each mutation is recorded in
 * `page.calls` and stays pending until a test answers or fails it, so a test decides in which
 * order the answers arrive. Fake timers stand for the typing pauses.
 */
import { act, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { attendeeSearchSource } from './attendee-search-source';
import { useContactsSearch } from './use-contacts-search';

interface Call {
  variables: { queryParams?: string; body: unknown };
  answer: (contacts: unknown) => void;
  fail: (error: Error) => void;
}

/**
 * Hoisted because `vi.mock` calls are moved above the imports, and their factories use this
 * object. It also plays the sign-in service, which is why it carries `accessToken`.
 */
const page = vi.hoisted(() => ({ calls: [] as Call[], isMessenger: false, accessToken: '' }));

vi.mock('@/client/graphql', async (original) => ({
  ...(await original<object>()),
  getApolloClient: async () => ({
    mutate: ({ variables }: Pick<Call, 'variables'>) =>
      new Promise((resolve, fail) => {
        // The promise is left open here; its two ends are kept with the call.
        page.calls.push({ variables, fail, answer: (contacts) => resolve({ data: { contacts } }) });
      }),
  }),
}));
vi.mock('@/client/auth', async (original) => ({
  ...(await original<object>()),
  getOAuthApiService: () => page,
}));
vi.mock('@/config', async (original) => ({
  ...(await original<object>()),
  isZuntalTouch: () => page.isMessenger,
}));

beforeEach(() => {
  vi.useFakeTimers();
  // The object is changed in place, since the mocks hold on to this very one.
  Object.assign(page, { calls: [], isMessenger: false, accessToken: '' });
});
afterEach(() => void vi.useRealTimers());

function start(initialProps = 'me@x.ru') {
  const { result, rerender } = renderHook(useContactsSearch, { initialProps });
  // Even with 0 ms the asynchronous advance lets pending promises settle, so the hook's state is
  // up to date when this resolves.
  const after = (step: () => void, ms = 0) =>
    act(async () => {
      step();
      await vi.advanceTimersByTimeAsync(ms);
    });
  return {
    after,
    // 500 ms is the longer of the two sources' pauses, so by default a typed text is asked for
    // with either.
    type: (text: string, ms = 500) => after(() => result.current.search(text), ms),
    read: () => result.current.state.contacts.map(({ uniqueKey }) => uniqueKey),
    hasFailed: () => result.current.state.hasFailed,
    signIn: (email: string) => after(() => rerender(email)),
  };
}

const found = (email: string) => ({ body: { contacts: [{ id: '1', email }] } });

it('lists each address of a contact once', async () => {
  const { after, type, read } = start();
  await type('');
  // The repeated address is listed once; the entry without `emails` and the null add nobody.
  const contacts = [{ id: 7, emails: ['a@x.ru', 'b@x.ru', 'a@x.ru'] }, { id: 8 }, null];
  await after(() => page.calls[0]?.answer({ body: { contacts } }));
  expect(page.calls[0]?.variables.queryParams).toBe('?limit=20&simple=true&email=me%40x.ru');
  expect(read()).toEqual(['7-a@x.ru', '7-b@x.ru']);
});

it('shows the answer to the last text, and after a failure nothing but that', async () => {
  const { after, type, read, hasFailed } = start();
  await type('о');
  await type('ол');
  await after(() => page.calls[1]?.answer(found('oleg@x.ru')));
  // The older request is answered last. Its number is 1 while the latest is 2, so its contacts are
  // dropped.
  await after(() => page.calls[0]?.answer(found('orlov@x.ru')));
  expect(read()).toEqual(['1-oleg@x.ru']);
  await type('оль');
  await after(() => page.calls[2]?.fail(new Error('offline')));
  expect([read(), hasFailed()]).toEqual([[], true]);
  await type('о');
  await after(() => page.calls[3]?.answer({ body: { contacts: [] } }));
  expect([read(), hasFailed()]).toEqual([[], false]);
});

it('asks once it knows whose address book, and then for what is typed', async () => {
  const { type, signIn } = start('');
  await type('');
  // Without an email neither text is sent. Once it arrives, only the latest text is asked for,
  // hence a single call.
  await type('олег');
  expect(page.calls).toEqual([]);
  await signIn('me@x.ru');
  expect(page.calls).toHaveLength(1);
  expect(page.calls[0]?.variables.queryParams).toMatch(/email=me%40x\.ru&search=/);
});

it('offers nobody for another text but those who fit it, until that has its answer', async () => {
  const { after, type, read } = start();
  await type('олег');
  const contacts = ['Олег Белов', 'Олег Крылов'].map((display_name, id) => ({
    id,
    display_name,
    email: 'o@x.ru',
  }));
  await after(() => page.calls[0]?.answer({ body: { contacts } }));
  await type('КРЫЛОВ  ол');
  expect(read()).toEqual(['1-o@x.ru']);
  await type('Ольга');
  expect(read()).toEqual([]);
  // The address book also knows people by names that do not show.
  await after(() => page.calls[2]?.answer({ body: { contacts } }));
  // The answer now belongs to the typed text, so it is shown without filtering.
  expect(read()).toHaveLength(2);
});

it('asks the messenger only with a token, and once for a burst of letters', async () => {
  page.isMessenger = true;
  const { after, type, read } = start();
  await type('о');
  expect(page.calls).toEqual([]);
  page.accessToken = 'token';
  // 400 ms is short of the messenger's 500, so the next letter restarts the pause and "ол" is
  // never sent.
  await type('ол', 400);
  await type('оле ');
  expect(page.calls).toMatchObject([
    { variables: { body: { msgsid: 'token', params: { keyword: 'оле ' } } } },
  ]);
  // A missing `anketa` only leaves the name empty, while the null entry has no address and is
  // dropped.
  await after(() => page.calls[0]?.answer({ results: { data: [{ sn: 'o@x.ru', anketa: null }, null] } }));
  expect(read()).toEqual(['o@x.ru-o@x.ru']);
});

it('asks once for equal searches at the same time', async () => {
  const search = () => attendeeSearchSource.search({ email: 'me@x.ru', text: 'олег' });
  const both = Promise.all([search(), search()]);
  await vi.advanceTimersByTimeAsync(0);
  expect(page.calls).toHaveLength(1);
  page.calls[0]?.answer(found('oleg@x.ru'));
  expect(await both).toMatchObject([[{ email: 'oleg@x.ru' }], [{ email: 'oleg@x.ru' }]]);
  // The first search has settled and left the map, so an equal one makes a second call.
  void search();
  await vi.advanceTimersByTimeAsync(0);
  expect(page.calls).toHaveLength(2);
});
