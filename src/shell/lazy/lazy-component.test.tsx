/*
 * Checks that two uses of one lazy component whose loader fails lead to a single retry offer, and
 * that taking it draws both.
 */
import { act, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { sleep } from '@/foundation/async';
import { renderScreen } from '../testing/render-screen';

it('offers one retry for all that is missing, in however many places it is drawn', async () => {
  let isOnline = false;
  const offers: (() => void)[] = [];
  await renderScreen(async () => {
    const [{ lazyComponent }, { notifyStack }] = await Promise.all([
      import('./lazy-component'),
      import('@/ui/toasts'),
    ]);
    // Keeps the retry callback instead of showing a toast, so that offers can be counted and one
    // taken by hand.
    vi.spyOn(notifyStack, 'showError').mockImplementation(({ onRetryClick }) =>
      offers.push(() => onRetryClick?.()),
    );
    const Part = lazyComponent(async () => {
      await sleep(0);
      if (!isOnline) throw new TypeError('Failed to fetch');
      return () => <p>part</p>;
    });
    return [<Part key="a" />, <Part key="b" />];
  });
  await act(() => sleep(10));
  expect(offers).toHaveLength(1);

  isOnline = true;
  await act(async () => offers[0]?.());
  expect(await screen.findAllByText('part')).toHaveLength(2);
});
