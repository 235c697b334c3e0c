/*
 * Tests how the form's local state and the shared one keep in step: typing, the pause, a flush,
 * writes from outside and unmounting. Small step functions are combined into scenarios, and a
 * table gives the expected end of both states. Fake timers let the pause pass without real
 * waiting.
 */
import { act, renderHook } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type EventFormState, getDefaultEventFormState } from '@/components/form-model';
import { useLocalFormState } from './use-local-form-state';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/**
 * Spreads the hook's `state`, `setState` and `flush` beside the shared pair, so a step can act on
 * either side.
 */
function useBothStates() {
  const [shared, setShared] = useState(getDefaultEventFormState);
  return { shared, setShared, ...useLocalFormState(shared, setShared) };
}

type Step = (form: ReturnType<typeof useBothStates>) => void;
const type =
  (fields: Partial<EventFormState>): Step =>
  (form) =>
    form.setState((state) => ({ ...state, ...fields }));
const write =
  (fields: Partial<EventFormState>): Step =>
  (form) =>
    form.setShared((state) => ({ ...state, ...fields }));
const wait =
  (ms: number): Step =>
  () =>
    void vi.advanceTimersByTime(ms);
const flush: Step = (form) => form.flush();
/**
 * Runs its steps on one rendered `form`, with no render between them. That is how a flush can meet
 * a write that is not drawn yet.
 */
const together =
  (...steps: Step[]): Step =>
  (form) => {
    for (const step of steps) step(form);
  };

const a = type({ title: 'a' });
const red = write({ color: 'red' });

// Columns are name, steps, local state and shared state, the states written as `title/color`. In
// the third row 400 ms pass in all, but only 200 since `ab` was typed; the pause is 300, so the
// shared state is still `/`.
it.each<[string, Step[], string, string]>([
  ['typing stays local', [a, wait(299)], 'a/', '/'],
  ['until a pause', [a, wait(300)], 'a/', 'a/'],
  ['which every key starts anew', [a, wait(200), type({ title: 'ab' }), wait(200)], 'ab/', '/'],
  ['a flush does not wait', [a, flush], 'a/', 'a/'],
  ['a write from outside shows at once', [red], '/red', '/red'],
  ['and drops no typed letters', [a, red], 'a/red', '/red'],
  ['which still arrive', [a, red, wait(300)], 'a/red', 'a/red'],
  ['in the same field it wins', [a, write({ title: 'b' }), wait(300)], 'b/', 'b/'],
  ['a push does not undo a write that is not drawn yet', [a, together(red, flush)], 'a/red', 'a/red'],
  [
    'its own push, coming back, undoes no newer key',
    [a, together(flush, type({ title: 'ab' }))],
    'ab/',
    'a/',
  ],
  [
    'a letter deleted after a push is gone in both',
    [a, flush, type({ title: '' }), red, flush],
    '/red',
    '/red',
  ],
])('%s', (_name, steps, local, shared) => {
  const { result } = renderHook(useBothStates);
  // Each step gets its own `act`, so the next one reads a `result.current` that is already
  // rendered anew.
  for (const step of steps) act(() => step(result.current));
  const read = ({ title, color }: EventFormState) => `${title}/${color}`;
  expect([read(result.current.state), read(result.current.shared)]).toEqual([local, shared]);
  // A save waits until the two are one object.
  act(() => result.current.flush());
  // `toBe` asks for the same object; equal fields would not be enough.
  expect(result.current.state).toBe(result.current.shared);
});

it('pushes the last letters when the form goes', () => {
  const blank = getDefaultEventFormState();
  const setShared = vi.fn();
  const { result, unmount } = renderHook(() => useLocalFormState(blank, setShared));
  act(() => result.current.setState({ ...blank, title: 'a' }));
  unmount();
  // The hook pushes an updater function, not a state, so the test applies it to `blank` to see the
  // title.
  expect(setShared.mock.calls[0]?.[0](blank).title).toBe('a');
});
