import { useEffect } from 'react';
import { isFunction } from '@/foundation/guards';
import { formatMessage } from '@/foundation/messages';
import { pageConsole } from '@/foundation/page';
import styles from './load-failure.module.css';

const messages = {
  title: { id: 'page.loadFailure.title', defaultMessage: 'Не удалось загрузить календарь' },
  retry: { id: 'page.loadFailure.retry', defaultMessage: 'Повторить' },
};

/** Stands in for the calendar when its code could not be had. */
export function LoadFailure() {
  useEffect(uncoverPage, []);
  return (
    <div className={styles.failure} role="alert">
      <h1 className={styles.title}>{formatMessage(messages.title)}</h1>
      <button type="button" className={styles.retry} onClick={() => location.reload()}>
        {formatMessage(messages.retry)}
      </button>
    </div>
  );
}

/** The native side covers the page with a spinner until it hears otherwise. The code of the bridge is missing, too. */
function uncoverPage(): void {
  const { CalendarJsBridge: app, CalendarHostBridge: host } = globalThis;
  for (const name of ['onAppLoaded', 'HideSpinner']) {
    const method = app?.[name];
    if (isFunction(method)) Reflect.apply(method, app, []);
    else if (!app) host?.send(name).catch((error: unknown) => pageConsole.error(error));
  }
}
