/*
 * Checks how the shared public-link state follows the token of one calendar through three answers.
 */
import { renderHook } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { publicSharingCalendarState } from '@/ui/state';
import { usePointPublicSharing } from './use-point-public-sharing';

it('a public link outlives an answer of the offline copy, which knows of none, and ends with one of the server', async () => {
  const withLink = (publicAccessToken: string | null) => ({ uid: 'work', publicAccessToken });
  const getLink = () => publicSharingCalendarState.get().sharedToken;
  const { rerender } = renderHook(usePointPublicSharing, { initialProps: withLink('public') });
  await vi.waitFor(() => expect(getLink()).toBe('public'));

  // The token differs, so the effect does run, but it leaves early because the state already holds
  // this uid.
  rerender(withLink(''));
  // The state would follow a moment later.
  await new Promise((resolve) => setTimeout(resolve));
  expect(getLink()).toBe('public');

  // Unlike the empty text, null is a real answer and clears the link.
  rerender(withLink(null));
  await vi.waitFor(() => expect(getLink()).toBeUndefined());
});
