/*
 * Works the popup as a user would and reads the outcome back through shouldShowAgain. The rounds
 * share one storage and each starts from what the last one left, so their order matters.
 */
import { render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, it, vi } from 'vitest';
import { getKeyValueStorage } from '@/storage/key-value';
import { shouldShowAgain } from './show-again-choice';
import { ShowAgainPopup } from './show-again-popup';

async function open(isChecked: boolean) {
  const onConfirm = vi.fn();
  const { unmount } = render(<ShowAgainPopup uniqueKey="print" onConfirm={onConfirm} />);
  // The box starts ticked and is corrected once the storage answers. A click before that could be
  // overwritten by the answer.
  await waitFor(() => expect(screen.getByRole('checkbox')).toHaveProperty('checked', isChecked));

  return async function toggleAndConfirm() {
    await userEvent.click(screen.getByRole('checkbox'));
    await userEvent.click(screen.getByRole('button', { name: 'Продолжить' }));
    await waitFor(() => expect(onConfirm).toHaveBeenCalledOnce());
    unmount();
  };
}

it('remembers the tick, forgets it again, and goes on when the storage fails', async () => {
  await (await open(false))();
  expect(await shouldShowAgain('print')).toBe(false);
  await (await open(true))();
  expect(await shouldShowAgain('print')).toBe(true);

  // onConfirm has to run although the write fails, and as nothing is stored, the question stays
  // on.
  vi.spyOn(await getKeyValueStorage(), 'setItem').mockRejectedValue(new Error('full'));
  await (await open(false))();
  expect(await shouldShowAgain('print')).toBe(true);
});
