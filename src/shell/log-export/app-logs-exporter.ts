import { once } from 'es-toolkit';
import { PERSISTED_LOGS } from '@/config/constants';
import { saveFile } from '@/foundation/links';
import { formatMessage } from '@/foundation/messages';
import { notifyStack } from '@/ui/toasts';
import { createLogFile } from './create-log-file';
import { logExportError } from './log-export-error';
import { messages } from './messages';

/** Lets a user or a tester take the calendar's logs out of the app. */
export class AppLogsExporter {
  static readonly get = once(() => new AppLogsExporter());

  /** Never fails. */
  static async setup(): Promise<void> {
    try {
      document.addEventListener('keydown', (event) => {
        // By the key's place: with a Russian layout its letter is another.
        if (event.ctrlKey && event.altKey && event.code === 'KeyL' && !event.repeat)
          void AppLogsExporter.get().saveToFile();
      });
    } catch (error) {
      logExportError('[AppLogsExporter#setup] failed to setup hotkey', error);
    }
    if (!PERSISTED_LOGS) return;
    try {
      await (await import('./set-up-device-log')).setUpDeviceLog();
    } catch (error) {
      logExportError('[AppLogsExporter#setup] failed to setup host app query', error);
    }
  }

  /** Never fails: a toast tells how it went. */
  async saveToFile(): Promise<void> {
    try {
      saveFile(await createLogFile(), 'calendar-logs.json');
      notifyStack.showSuccess({ comment: formatMessage(messages.saved), closable: true });
    } catch (error) {
      logExportError('[AppLogsExporter#saveToFile] failed to save logs to file', error);
      notifyStack.showError({ error: formatMessage(messages.failed), closable: true, withButton: false });
    }
  }
}
