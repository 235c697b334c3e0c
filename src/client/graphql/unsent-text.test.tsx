/*
 * Checks that `holdsText` counts an error toast from its showing until its removal, and no success
 * toast.
 */
import { expect, it } from 'vitest';
import { notifyStack } from '@/ui/toasts';
import { holdsText } from './unsent-text';

it('knows of what a failed change has left to a toast, also while that waits for others to go', () => {
  notifyStack.showSuccess({ comment: 'Изменения сохранены' });
  expect(holdsText()).toBe(false);
  // `autohide: false` makes this toast count, as `holdsText` looks for that.
  const id = notifyStack.showError({ error: 'Не сохранено', withButton: true, autohide: false });
  expect(holdsText()).toBe(true);
  notifyStack.removeNotify(id);
  expect(holdsText()).toBe(false);
});
