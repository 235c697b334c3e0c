import { useEffect } from 'react';
import { formatMessage } from '@/foundation/messages';
import { pageConsole } from '@/foundation/page';
import styles from './load-failure.module.css';

const messages = {
  title: { id: 'page.loadFailure.title', defaultMessage: 'Не удалось загрузить календарь' },
  retry: { id: 'page.loadFailure.retry', defaultMessage: 'Повторить' },
};

/** Stands in for the calendar when its code could not be had. */
export function LoadFailure() {
  useEffect(() => {
    uncoverPage().catch((error: unknown) => pageConsole.error(error));
  }, []);
  return (
    <div className={styles.failure} role="alert">
      <h1 className={styles.title}>{formatMessage(messages.title)}</h1>
      <button type="button" className={styles.retry} onClick={() => location.reload()}>
        {formatMessage(messages.retry)}
      </button>
    </div>
  );
}

/** The native side covers the page with a spinner until it hears otherwise. */
async function uncoverPage(): Promise<void> {
  const { MailCoreBridge } = await import('@/storage/bridge');
  const bridge = MailCoreBridge.get();
  bridge.initializeApp();
  bridge.hideSpinner();
}
