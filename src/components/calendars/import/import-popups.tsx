/*
 * Puts the two steps of an import into popups: the first obtains a checked link, the second opens
 * with it as `url`. The first also passes its own `close` on as `onClose`, so closing the second
 * step ends both.
 */
import { EM_DASH, formatMessage, NEWLINE } from '@/foundation/messages';
import { useLatestCallback } from '@/foundation/state/react';
import { getVexor } from '@/telemetry/radar';
import { type ModalCallbacks, ModalId, type ModalProps, useModalManager } from '@/ui/modals';
import { NOTIFY_SUCCESS_TEST_IDS, notifyStack } from '@/ui/toasts';
import { CalendarPopup } from '../popup/calendar-popup';
import { ImportCalendarForm } from './import-calendar-form';
import { ImportCalendarUrlForm } from './import-calendar-url-form';
import { messages } from './messages';

declare module '@/ui/modals' {
  // Merged into the modal module's interface, which ties this id to its props.
  interface ModalPropsById {
    add_import_calendar_popup: { url: string };
  }
}

function useClose(onClose?: () => void): () => void {
  const manager = useModalManager();
  // Closing the second step runs this twice: its `onClose` is the first popup's `close`, so
  // `closeActiveModal` is called once for each popup.
  return useLatestCallback(() => {
    onClose?.();
    manager?.closeActiveModal();
  });
}

function showImportSuccess(): void {
  notifyStack.showSuccess({
    comment: formatMessage(messages.imported, { mdash: EM_DASH, lsep: NEWLINE }),
    testId: NOTIFY_SUCCESS_TEST_IDS.ImportCalendar,
  });
}

export function AddImportCalendarLinkPopup({ onClose }: ModalCallbacks) {
  const manager = useModalManager();
  const close = useClose(onClose);

  // Counts only a cancelled first step; the second one is given the plain `close`.
  const cancel = () => {
    getVexor().send('close_import_form');
    close();
  };

  return (
    <CalendarPopup onClose={cancel}>
      <ImportCalendarUrlForm
        onCloseClick={cancel}
        onAdd={(url) => manager?.showModal(ModalId.ADD_IMPORT_CALENDAR_POPUP, { url, onClose: close })}
      />
    </CalendarPopup>
  );
}

export function AddImportCalendarPopup({ url, onClose }: ModalProps<'add_import_calendar_popup'>) {
  const close = useClose(onClose);
  return (
    <CalendarPopup holdsForm onClose={close}>
      <ImportCalendarForm url={url} onClose={close} onSuccessImport={showImportSuccess} />
    </CalendarPopup>
  );
}
