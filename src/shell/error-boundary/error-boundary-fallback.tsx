import { useCallback, useEffect, useState } from 'react';
import {
  ERROR_BOUNDARY_SEND_LOG,
  HASH_ROUTER_ENABLED,
  IS_TOUCH,
  PRESERVED_GET_PARAMS,
} from '@/config/constants';
import { listen, tryOr } from '@/foundation/functions';
import { formatMessage, NEWLINE } from '@/foundation/messages';
import { classNames } from '@/kit';
import { locationService } from '@/navigation';
import { EmptyStateStub, MascotVariant } from '@/ui/elements';
import { useBackPress } from '@/ui/native';
import { AppLogsExporter } from '../log-export';
import { NotifyStack } from '../toasts';
import styles from './error-boundary-fallback.module.css';
import { messages } from './messages';

const moveEvent = HASH_ROUTER_ENABLED ? 'hashchange' : 'popstate';

export interface FallbackProps {
  /** Has the app drawn again. On a bad network it may take its time to find out how. */
  resetError: () => Promise<void>;
}

/** The root, with the parameters that say for whom and how the page was opened. */
function getRestoreAddress(): string {
  return tryOr(() => `/?${new URLSearchParams(PRESERVED_GET_PARAMS)}`, '/');
}

/** The apology for an app that could not be drawn, with the way back into it. */
export function ErrorBoundaryFallback({ resetError }: FallbackProps) {
  // The native app waits for an answer to "back", and the screens that gave it are gone.
  useBackPress(true);
  const [isTrying, setIsTrying] = useState(false);
  const tryAgain = useCallback(() => {
    setIsTrying(true);
    void resetError().finally(() => setIsTrying(false));
  }, [resetError]);
  // The native side or a step back may lead to another page, which need not share the fault.
  useEffect(() => listen(window, moveEvent, tryAgain), [tryAgain]);

  const openCalendar = () => {
    const address = getRestoreAddress();
    // Without a network there is no other document.
    if (!HASH_ROUTER_ENABLED && navigator.onLine) {
      locationService.href = address;
      return;
    }
    // In place of the broken page, so that a step back does not lead to it.
    if (HASH_ROUTER_ENABLED) window.location.replace(`#${address}`);
    else window.history.replaceState(null, '', address);
    tryAgain();
  };
  return (
    <main className={classNames(styles.fallback, IS_TOUCH && styles.touch)}>
      <div className={styles.apology} role="alert">
        <EmptyStateStub
          flexGrow
          mascotVariant={MascotVariant.WITH_ROLLING_EYES}
          title={formatMessage(messages.title)}
          text={formatMessage(messages.text, { lsep: NEWLINE })}
          buttonText={formatMessage(messages.openCalendar)}
          onButtonClick={openCalendar}
          isButtonLoading={isTrying}
          secondaryButtonText={formatMessage(messages.saveLogs)}
          showSecondaryButton={ERROR_BOUNDARY_SEND_LOG}
          onSecondaryButtonClick={() => void AppLogsExporter.get().saveToFile()}
        />
      </div>
      {/* The app's own stack has gone with it, and saving the logs answers by a toast. */}
      {ERROR_BOUNDARY_SEND_LOG && <NotifyStack position="centerBottom" />}
    </main>
  );
}
