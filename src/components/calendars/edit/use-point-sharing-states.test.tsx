/*
 * Checks that the link states follow the calendar's tokens without overwriting a newer link. Both
 * states are module-wide, so the tests read them directly instead of a result of the hook.
 */
import { renderHook } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { publicSharingCalendarState, sharingCalendarState } from '@/client/state';
import { usePointSharingStates } from './use-point-sharing-states';

const withoutLink = (uid: string) => ({ uid, sharingToken: null, publicAccessToken: null });

it('a link just made survives a render, and does not pass to the next calendar', () => {
  const { rerender } = renderHook(usePointSharingStates, { initialProps: withoutLink('work') });
  // Stands for a link made by the user after loading. Only the token is given; the uid expected
  // below shows that set merges.
  sharingCalendarState.set(() => ({ sharedToken: 'fresh' }));

  // A new props object with the same uid and token: the effect's dependencies are equal, so it
  // does not run.
  rerender(withoutLink('work'));
  expect(sharingCalendarState.get()).toMatchObject({ uid: 'work', sharedToken: 'fresh' });

  // The token is still empty, so it is the uid among the dependencies that resets the link.
  rerender(withoutLink('home'));
  expect(sharingCalendarState.get()).toMatchObject({ uid: 'home', sharedToken: '' });
});

it('a public link outlives an answer of the offline copy, which knows of none, and ends with one of the server', async () => {
  const withLink = (publicAccessToken: string | null) => ({ ...withoutLink('work'), publicAccessToken });
  const getLink = () => publicSharingCalendarState.get().sharedToken;
  const { rerender } = renderHook(usePointSharingStates, { initialProps: withLink('public') });
  await vi.waitFor(() => expect(getLink()).toBe('public'));

  rerender(withLink(''));
  // The state would follow a moment later.
  await new Promise((resolve) => setTimeout(resolve));
  expect(getLink()).toBe('public');

  rerender(withLink(null));
  await vi.waitFor(() => expect(getLink()).toBeUndefined());
});
