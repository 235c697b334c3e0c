/*
 * Drives the back-press hooks through a bridge whose two ends are replaced by spies: the tests
 * send events as the native side would and collect the answers it would get. The hooks share
 * module state, namely the open overlays, the page handlers and the time of the last page press,
 * so each test mounts its own hooks and the cleanup unmounts them.
 */
import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, expect, it, onTestFinished, vi } from 'vitest';
import { locationService } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { setSidebarOpen, sidebarOpenAtom } from '@/ui/state';
import { useBackButton, useBackPress, useBackToClose } from './back-press';
import { useSidebarToggle } from './use-sidebar-toggle';

/**
 * Must run before the first hook is mounted: the hooks subscribe on mount, and only a subscription
 * made through this spy is reached by `send`.
 */
function connectNativeSide() {
  const bridge = MailCoreBridge.get();
  // Keyed by listener and not by event, so that several subscriptions to one event can stand side
  // by side.
  const listeners = new Map<() => void, string>();
  const answers: boolean[] = [];
  vi.spyOn(bridge, 'onBackPressed').mockImplementation((mayLeave) => void answers.push(mayLeave));
  vi.spyOn(bridge, 'subscribe').mockImplementation((type, callback) => {
    const listener = () => callback(undefined, { unsubscribe: vi.fn() });
    listeners.set(listener, type);
    return () => void listeners.delete(listener);
  });
  const send = (name: string) =>
    act(() => {
      for (const [listener, type] of listeners) if (type === name) listener();
    });
  return { answers, send };
}

afterEach(() => {
  // Unmounting lets go of the shared listener, so the next test subscribes anew through its own
  // spy.
  cleanup();
  setSidebarOpen(false);
  vi.restoreAllMocks();
});

it('closes one thing at each press, from the top, and answers once', () => {
  const { answers, send } = connectNativeSide();
  const [leavePage, closeDialog] = [vi.fn(), vi.fn()];
  const { rerender } = renderHook(
    (isDialogOpen) => {
      useSidebarToggle();
      useBackToClose(isDialogOpen, closeDialog);
      useBackPress(true, leavePage);
    },
    { initialProps: false },
  );
  // The sidebar opens before the dialog, which puts the dialog last among the overlays and so
  // first in line for "back".
  setSidebarOpen(true);
  rerender(true);

  send('BackPressed');
  expect([closeDialog.mock.calls.length, sidebarOpenAtom.get()]).toEqual([1, true]);
  rerender(false);
  send('BackPressed');
  expect([leavePage.mock.calls.length, sidebarOpenAtom.get()]).toEqual([0, false]);
  send('BackPressed');
  expect(leavePage).toHaveBeenCalledOnce();
  // One answer for each press: closing the dialog or the sidebar keeps the screen, and only the
  // third press reaches the page, which allows leaving.
  expect(answers).toEqual([false, false, true]);
});

it('does not close a question that the press before has opened, until somebody may have read it', () => {
  const { answers, send } = connectNativeSide();
  // Only the date is faked, so it stands still between the presses and the gaps below are exact.
  vi.useFakeTimers({ toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers());
  vi.setSystemTime(Date.now() + 60_000);
  const close = vi.fn();
  const { rerender } = renderHook(
    (isAsking) => {
      useBackToClose(isAsking, close);
      useBackPress(false, () => rerender(true));
    },
    { initialProps: false },
  );
  send('BackPressed');
  // 700 ms after the page was asked is within the 800 of SECOND_PRESS_MS, so this press closes
  // nothing.
  vi.setSystemTime(Date.now() + 700);
  send('BackPressed');
  expect(close).not.toHaveBeenCalled();
  // Now 1000 ms have passed since the page was asked; the ignored press did not start the wait
  // again.
  vi.setSystemTime(Date.now() + 300);
  send('BackPressed');
  expect(close).toHaveBeenCalledOnce();
  // The ignored press is answered too, since the native side waits for an answer to each one.
  expect(answers).toEqual([false, false, false]);
});

it('answers for the page on which the press came, not for where it leads', () => {
  const { answers, send } = connectNativeSide();
  // The callback turns this to false, so an answer read after it would be false instead of true.
  let isFirstPage = true;
  renderHook(() =>
    useBackPress(
      () => isFirstPage,
      () => {
        isFirstPage = false;
      },
    ),
  );
  send('BackPressed');
  expect(answers).toEqual([true]);
});

it('steps back from a page that is still to load, but leaves the calendar from a view', () => {
  const { answers, send } = connectNativeSide();
  const back = vi.spyOn(locationService.history, 'back').mockReturnValue();
  // Mounted alone, this hook adds no page handler, which leaves the press to the default step
  // back.
  renderHook(useBackButton);
  for (const path of ['/agenda/1805274000000', '/week/2027/3/17', '/settings']) {
    // An `idx` of 2 means that there is a page before, so only the kind of path decides between
    // leaving and going back.
    window.history.replaceState({ idx: 2 }, '', `#${path}`);
    send('BackPressed');
  }
  expect(answers).toEqual([true, true, false]);
  expect(back).toHaveBeenCalledOnce();
});

it.each([
  ['two screens listen', [true, true], true],
  ['the screen forbids it', [false], false],
])('toggles the sidebar as it should when %s', (_case, screens, isOpen) => {
  const { send } = connectNativeSide();
  // The sidebar starts closed. If each of two screens toggled it, the second would undo the first
  // and it would end up closed.
  for (const enableToggle of screens) renderHook(() => useSidebarToggle({ enableToggle }));
  send('ToggleSidebar');
  expect(sidebarOpenAtom.get()).toBe(isOpen);
});
