/*
 * Checks how dialog buttons get their handler names and which descriptions reach the bridge.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { MailCoreBridge } from '@/storage/bridge';
import { buildDialogButton, showNativeDialog, showNativeToast } from './native-dialogs';

afterEach(() => void vi.restoreAllMocks());

it('does not give a button the name of a live handler', () => {
  // The first button takes 500000. The second draws 0.5 again, finds that name in use and draws
  // 0.25, which gives 250000.
  vi.spyOn(Math, 'random').mockReturnValueOnce(0.5).mockReturnValueOnce(0.5).mockReturnValueOnce(0.25);
  const handlers = [vi.fn(), vi.fn()];
  const names = handlers.map(
    (actionHandler) => buildDialogButton({ title: 'Да', actionType: 'method', actionHandler }).action?.value,
  );
  expect(names).toEqual(['remoteAdhocHandler500000()', 'remoteAdhocHandler250000()']);
  expect(globalThis.ExternalRouter?.remoteAdhocHandler500000).toBe(handlers[0]);
});

it('sends a toast, and nothing for what cannot be written down', () => {
  const showDialog = vi.spyOn(MailCoreBridge.get(), 'showDialog').mockReturnValue();
  showNativeDialog(undefined);
  // JSON.stringify throws on a BigInt. Like the undefined description before it, this becomes
  // empty text, so only the toast is sent.
  showNativeDialog({ size: BigInt(1) });
  showNativeToast('child', 'Готово');
  expect(showDialog.mock.calls).toEqual([
    ['{"type":"dialog","target":"child","dialog_type":"toast","title":"Готово"}'],
  ]);
});
