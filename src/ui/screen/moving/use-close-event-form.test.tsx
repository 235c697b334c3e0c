/*
 * Checks where closing the event form leads, and by which kind of navigation. Each case walks a
 * real hash router through some paths, closes the form with one argument, then compares the path
 * and the navigation type.
 */
import { act, cleanup, renderHook, waitFor } from '@testing-library/react';
import { HashRouter, useLocation, useNavigate, useNavigationType } from 'react-router';
import { afterEach, expect, it } from 'vitest';
import { VisitProvider } from '@/navigation';
import { useCloseEventForm } from './use-close-event-form';

/** A path with "=" before it replaces the entry. */
function walk(paths: string[]) {
  const { result } = renderHook(
    () => {
      // All hooks share one component, so `result.current` shows the state after the latest
      // navigation.
      return {
        navigate: useNavigate(),
        close: useCloseEventForm(),
        path: useLocation().pathname,
        how: useNavigationType(),
      };
    },
    {
      wrapper: ({ children }) => (
        <HashRouter>
          <VisitProvider>{children}</VisitProvider>
        </HashRouter>
      ),
    },
  );
  for (const path of paths) {
    // Each step has its own `act`, so the next one starts from a page already rendered.
    act(() => void result.current.navigate(path.replace('=', ''), { replace: path.startsWith('=') }));
  }
  return result;
}

afterEach(cleanup);

const manyDays = Array.from({ length: 60 }, (_, day) => `/agenda/${day}`);
/**
 * Months count from 0, so this is 17 March, as in the expected path.
 */
const date = new Date(2027, 2, 17);

it.each([
  ['a click goes back to the view', ['/day/2027/3/1', '/create'], new Event('click'), '/day/2027/3/1', 'POP'],
  ['a replaced entry changes nothing', ['/inbox', '/create', '=/edit'], undefined, '/inbox', 'POP'],
  ['a long history changes nothing', ['/settings', ...manyDays, '/create'], undefined, '/agenda/59', 'POP'],
  ['a date leads to the view at that date', ['/inbox', '/create'], date, '/agenda/2027-03-17', 'PUSH'],
  [
    'no view before leads to today',
    ['/settings', '/create'],
    undefined,
    /^\/agenda\/\d{4}-\d\d-\d\d$/,
    'PUSH',
  ],
])('%s', async (_case, paths, argument, path, how) => {
  const screen = walk(paths);
  act(() => screen.current.close(argument));
  // Going back through the history finishes later, not within `act`, hence the wait.
  await waitFor(() => expect(screen.current.path).toMatch(path));
  expect(screen.current.how).toBe(how);
});
