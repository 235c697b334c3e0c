/*
 * Checks when the confirmation popup closes: after a save, depending on its outcome, and on
 * Escape. A fake manager records the calls, and the tests press the save button by running the
 * action handed to `showPopout`.
 */
import { act, cleanup, fireEvent, renderHook } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { type ModalManager, ModalManagerContext } from './modal-manager';
import { useConfirmationPopup } from './use-confirmation-popup';

/**
 * Mounts the hook twice but asks only through the second, so a reaction by the first would show up
 * as an extra close.
 */
function showQuestion(onSave?: () => Promise<void>) {
  const [showPopout, closeActivePopout, onClose, unused] = [vi.fn(), vi.fn(), vi.fn(), vi.fn()];
  // The active popout is fixed, so the hook sees the question as visible even after a close.
  const manager: ModalManager = {
    containerRef: { current: null },
    activeModalType: null,
    activePopoutType: 'KESTO_ALERT',
    showPopout,
    closeActivePopout,
    showModal: unused,
    closeActiveModal: unused,
    closeAllModals: unused,
    closeAllPopouts: unused,
    showAdditionalModal: unused,
    closeActiveAdditionalModal: unused,
  };
  const { result } = renderHook(
    () => [
      useConfirmationPopup({ popupName: 'other' }),
      useConfirmationPopup({ popupName: 'form', isShowLoading: true }),
    ],
    { wrapper: (props) => <ModalManagerContext value={manager} {...props} /> },
  );
  result.current[1]?.openPopup({ onSave, onClose });
  // The first action is the save button. It returns nothing to wait for, so the async `act` lets
  // the save settle.
  const save = () => act(async () => showPopout.mock.lastCall?.[1].actions[0].action());
  return { save, closeActivePopout, onClose };
}

// Unmounts the hooks, so their key handling does not reach into the next test.
afterEach(cleanup);

it('stays after a save that failed, and goes after one that succeeded', async () => {
  // Only the first call rejects; the second returns undefined, which counts as success.
  const { save, closeActivePopout } = showQuestion(vi.fn().mockRejectedValueOnce(new Error('offline')));
  await save();
  expect(closeActivePopout).not.toHaveBeenCalled();
  await save();
  expect(closeActivePopout).toHaveBeenCalledOnce();
});

it('is closed once by Escape, however many screens could have asked', () => {
  const { closeActivePopout, onClose } = showQuestion();
  fireEvent.keyDown(document.body, { key: 'Escape' });
  expect(closeActivePopout).toHaveBeenCalledOnce();
  expect(onClose).toHaveBeenCalledOnce();
});
