/*
 * Drives real routers through pushes, replacements and steps back, and checks which visit belongs
 * to the shown page and what lies beneath it. The entries kept by follow-visits and the browser's
 * history outlive a test, so a later one does not start from an empty record.
 */
import { act, cleanup, renderHook } from '@testing-library/react';
import { HashRouter, MemoryRouter, useNavigate } from 'react-router';
import { afterEach, expect, it } from 'vitest';
import { getPathBefore, isFirstPage } from './follow-visits';
import type { Visit } from './visit';
import { useVisit, VisitProvider } from './visit-provider';

function openRouter(Router: typeof MemoryRouter | typeof HashRouter = MemoryRouter) {
  const { result } = renderHook(() => ({ navigate: useNavigate(), visit: useVisit() }), {
    wrapper: ({ children }) => (
      <Router>
        <VisitProvider>{children}</VisitProvider>
      </Router>
    ),
  });
  const go = (target: string | number, replace = false): Visit => {
    act(
      () =>
        void (typeof target === 'number'
          ? result.current.navigate(target)
          : result.current.navigate(target, { replace })),
    );
    return result.current.visit;
  };
  return go;
}

afterEach(cleanup);

it('a visit lasts while "back" may lead to its page', () => {
  const go = openRouter();
  const agenda = go('/agenda');
  const event = go('/edit?uid=A');
  const rooms = go('/rooms');
  expect([agenda, event, rooms].map((page) => page.isShown())).toEqual([false, false, true]);

  expect(go(-1)).toBe(event);
  expect(go('/edit?uid=A&answered', true)).toBe(event);
  // Another path takes over the entry, so its visit ends, whereas the changed query just before
  // kept it.
  expect(go('/404', true)).not.toBe(event);
  expect(go(-1)).toBe(agenda);
  expect(agenda.isShown()).toBe(true);
  expect(go(1).isShown()).toBe(true);
});

it('a page that only changes its own address stays the first one', () => {
  const go = openRouter(HashRouter);
  go('/settings?settings=open', true);
  for (let step = 0; step < 12; step++) {
    // From the eighth step on, the entry with index 0 is no longer among the eight kept; the
    // answer then passes on from the entry beneath, which has the same path.
    go(`/settings?step=${step}`);
    expect(isFirstPage()).toBe(true);
  }
  go('/agenda');
  expect(isFirstPage()).toBe(false);
  go('/settings?settings=open');
  expect(isFirstPage()).toBe(false);
});

it('knows the page before also after many others, once the history has lost its count', async () => {
  const go = openRouter(HashRouter);
  for (let day = 1; day <= 12; day++) go(`/agenda/${day}`);
  // So does a step back in a history of fragments.
  await act(async () => {
    // An entry made this way carries no idx, so getIndex numbers it one after the shown page. The
    // push to /edit counts on from there, which leaves /agenda/11 directly beneath.
    window.location.hash = '#/agenda/11';
    await new Promise((resolve) => setTimeout(resolve, 20));
  });
  go('/edit');
  expect(getPathBefore()).toBe('/agenda/11');
});
