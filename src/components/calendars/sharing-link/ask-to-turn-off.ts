import { formatMessage } from '@/foundation/messages';
import { getVexor } from '@/telemetry/radar';
import { AlertModalId, type ModalManager } from '@/ui/modals';
import { messages } from './messages';

interface TurnOffQuestion {
  /** Tells whether the question may close. */
  turnOff: () => Promise<boolean>;
  /** The question has gone, with whatever answer. */
  onEnd: () => void;
}

/** Withdrawing a link locks out all who have it, so the owner is asked first. */
export function askToTurnOff(manager: ModalManager | null, { turnOff, onEnd }: TurnOffQuestion): void {
  let isTurningOff = false;

  async function confirm(): Promise<void> {
    if (isTurningOff) return;
    isTurningOff = true;
    getVexor().send('confirmation_disabling_sharing_access');
    const mayClose = await turnOff();
    isTurningOff = false;
    if (!mayClose) return;
    onEnd();
    close?.();
  }

  const close = manager?.showPopout(AlertModalId.KESTO_ALERT, {
    header: formatMessage(messages.question),
    text: formatMessage(messages.warning),
    actions: [
      {
        title: formatMessage(messages.turnOff),
        mode: 'destructive',
        isIrreversible: true,
        autoCloseDisabled: true,
        action: () => void confirm(),
      },
      { title: formatMessage(messages.keep), mode: 'cancel' },
    ],
    onClose: onEnd,
  });
}
