import { type ReactNode, useEffect, useRef } from 'react';
import { noop } from '@/foundation/functions';
import type { VexorParams } from '@/foundation/page';
import { useLatestCallback } from '@/foundation/state/react';
import type { AlertAction } from '@/kit';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { ESCAPE_KEYS, useKeyDown } from '@/ui/screen';
import { saveChangesConfirmTexts } from './messages';
import { AlertModalId } from './modal-ids';
import { useModalManager } from './modal-manager';

export interface ConfirmationOptions {
  /** The beginning of the names of its statistics. */
  popupName: string;
  title?: ReactNode;
  content?: ReactNode;
  saveText?: ReactNode;
  cancelText?: ReactNode;
  /** The question stays on the screen until `onSave` has succeeded. */
  isShowLoading?: boolean;
  /** A yes destroys something, and its button is red. */
  isIrreversible?: boolean;
  hasSaveButton?: boolean;
  hasCancelButton?: boolean;
  saveVexorPayload?: VexorParams;
  showVexorPayload?: VexorParams;
}

export interface ConfirmationRequest {
  title?: ReactNode;
  content?: ReactNode;
  onSave?: () => unknown;
  onShow?: () => void;
  onCancel?: () => void;
  /** Dismissed without an answer. */
  onClose?: () => void;
}

/** Asks a yes-or-no question in an alert; unless told otherwise, whether to save the changes. */
export function useConfirmationPopup({
  popupName,
  title = saveChangesConfirmTexts.title,
  content,
  saveText = saveChangesConfirmTexts.save,
  cancelText = saveChangesConfirmTexts.cancel,
  isShowLoading = false,
  isIrreversible,
  hasSaveButton = true,
  hasCancelButton = true,
  saveVexorPayload,
  showVexorPayload,
}: ConfirmationOptions) {
  const manager = useModalManager();
  const isVisible = Boolean(manager?.activePopoutType);
  const closePopup = manager?.closeActivePopout ?? noop;
  /** Several screens may use this hook at once; only the one that asked hears Escape. */
  const asked = useRef<ConfirmationRequest | null>(null);
  const count = (suffix: string, params?: VexorParams) => getVexor().send(`${popupName}_${suffix}`, params);

  useEffect(() => {
    if (!isVisible) asked.current = null;
  }, [isVisible]);

  useKeyDown({
    keys: ESCAPE_KEYS,
    disabled: !isVisible,
    callback: (event) => {
      const request = asked.current;
      if (!request) return;
      // The alert would take the key for a tap on its cross as well.
      event.stopImmediatePropagation();
      closePopup();
      count('esc_click');
      request.onClose?.();
    },
  });

  const openPopup = useLatestCallback((request: ConfirmationRequest = {}) => {
    let isSaving = false;

    async function save(): Promise<void> {
      if (isSaving) return;
      isSaving = true;
      count('save_click', saveVexorPayload);
      try {
        const saving = request.onSave?.();
        if (isShowLoading) await saving;
        closePopup();
      } catch (error) {
        // The caller tells the user; the question stays for another try.
        AppLogger.get().warn('[useConfirmationPopup] save failed', { error, popupName });
      } finally {
        isSaving = false;
      }
    }

    function cancel(): void {
      closePopup();
      count('dont_save_click');
      request.onCancel?.();
    }

    const actions: AlertAction[] = [];
    if (hasSaveButton) {
      actions.push({
        title: saveText,
        mode: 'destructive',
        isIrreversible,
        autoCloseDisabled: true,
        action: () => void save(),
      });
    }
    if (hasCancelButton)
      actions.push({ title: cancelText, mode: 'cancel', autoCloseDisabled: true, action: cancel });

    manager?.showPopout(AlertModalId.KESTO_ALERT, {
      header: request.title ?? title,
      text: request.content ?? content,
      actions,
      onShow: () => {
        count('show', showVexorPayload);
        request.onShow?.();
      },
      onClose: () => {
        // Another alert may have taken its place, and Escape is that one's then.
        asked.current = null;
        count('cross_click');
        request.onClose?.();
      },
    });
    asked.current = request;
  });

  return { openPopup, closePopup, isVisible };
}
