/*
 * The toast is drawn from a fixed prop, so it stays on the page after the first click and the
 * second one reaches the same button, as it does while a toast fades.
 */
import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, it, vi } from 'vitest';
import { ToastMessage } from './toast-message';

it('repeats the request once at a double tap on the retry button', async () => {
  const data = { error: 'Не смогли создать событие', onRetryClick: vi.fn(), onClose: vi.fn() };
  render(<ToastMessage toast={{ id: 1, type: 'error', data }} />);

  await userEvent.dblClick(screen.getByRole('button', { name: 'Повторить' }));

  expect(data.onRetryClick).toHaveBeenCalledOnce();
  expect(data.onClose).toHaveBeenCalledOnce();
});
