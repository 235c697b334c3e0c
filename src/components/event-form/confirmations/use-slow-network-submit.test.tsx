/*
 * Runs the slow network hook inside the real form state provider and reads its flags as text from
 * a small component. Each case walks through the same states in order: waiting for a calendar,
 * overdue, calendar known, form disabled.
 */
import { afterEach, expect, it, vi } from 'vitest';
import type { EventFormStateValue } from '@/components/form-services';
import { renderScreen } from '@/shell/testing/render-screen';

afterEach(() => vi.useRealTimers());

it.each([
  ['for ever', true],
  ['without a network', false],
])('waits for a calendar, but not %s, and never past a running save', async (_name, isOnline) => {
  const seen: { form?: EventFormStateValue } = {};
  const { container } = await renderScreen(
    async () => {
      const { EventFormStateProvider, useEventFormState } = await import('@/components/form-services');
      const { useSlowNetworkSubmit } = await import('./use-slow-network-submit');
      const { networkStatusState } = await import('@/client/network/network-status-state');
      networkStatusState.set((state) => ({ ...state, isOnline }));
      function Reader() {
        seen.form = useEventFormState();
        const { isSubmitButtonDisabled, isSuperAppSlowInternet } = useSlowNetworkSubmit();
        return `${isSubmitButtonDisabled ? 'off' : 'on'}${isSuperAppSlowInternet ? ', slow' : ''}`;
      }
      // The fake clock has to be in place before the tree renders, as the hook starts its timeout
      // in an effect.
      vi.useFakeTimers();
      return (
        <EventFormStateProvider>
          <Reader />
        </EventFormStateProvider>
      );
    },
    { flags: { superapp_submit_btn_slow_network: true } },
  );
  const { act } = await import('@testing-library/react');
  const after = (step: () => unknown) => {
    act(() => void step());
    return container.textContent;
  };

  // Online the button stays off at 2999 ms and opens at 3000. Offline the delay is 0, so the
  // single millisecond below is enough.
  if (isOnline) expect(after(() => vi.advanceTimersByTime(2999))).toBe('off');
  expect(after(() => vi.advanceTimersByTime(1))).toBe('on, slow');
  expect(
    after(() =>
      seen.form?.setCurrentFormState((state) => ({ ...state, calendar: { ...state.calendar, uid: 'C' } })),
    ),
  ).toBe('on');
  // The calendar is known by now, so only the running save can turn the button off.
  expect(after(() => seen.form?.setIsDisabled(true))).toBe('off');
});
