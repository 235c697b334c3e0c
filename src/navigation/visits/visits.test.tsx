import { act, cleanup, renderHook } from '@testing-library/react';
import { HashRouter, MemoryRouter, useNavigate } from 'react-router';
import { afterEach, expect, it } from 'vitest';
import { isFirstPage } from './follow-visits';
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
  const ended: string[] = [];
  const visit = (path: string, replace = false) => {
    const opened = go(path, replace);
    opened.onEnd(() => ended.push(path));
    return opened;
  };
  const agenda = visit('/agenda');
  const event = visit('/edit?uid=A');
  const rooms = visit('/rooms');
  expect([agenda, event, rooms].map((page) => page.isShown())).toEqual([false, false, true]);
  expect(ended).toEqual([]);

  expect(go(-1)).toBe(event);
  expect(ended).toEqual(['/rooms']);
  expect(go('/edit?uid=A&answered', true)).toBe(event);
  visit('/404', true);
  expect(ended).toEqual(['/rooms', '/edit?uid=A']);
  expect(go(-1)).toBe(agenda);
  expect(agenda.isShown()).toBe(true);
  expect(go(1).isShown()).toBe(true);
  expect(ended).toEqual(['/rooms', '/edit?uid=A', '/404']);
});

it('a page that only changes its own address stays the first one', () => {
  const go = openRouter(HashRouter);
  go('/settings?settings=open', true);
  for (let step = 0; step < 12; step++) {
    go(`/settings?step=${step}`);
    expect(isFirstPage()).toBe(true);
  }
  go('/agenda');
  expect(isFirstPage()).toBe(false);
  go('/settings?settings=open');
  expect(isFirstPage()).toBe(false);
});
