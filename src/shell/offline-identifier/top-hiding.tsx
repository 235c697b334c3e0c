/*
 * Renders the strip, with optional search and hide buttons around the shared text. The state hook
 * decides between lost, restored and idle, while a local flag marks a search that the user has
 * asked for. The two meet when the network returns during a search: the strip then skips its
 * restored notice.
 */
import { useEffect, useState } from 'react';
import { networkStatusState } from '@/client/network';
import { formatMessage } from '@/foundation/messages';
import { Button, classNames, Spinner } from '@/kit';
import { Icon16Cancel, Icon24Search } from '@/kit/icons';
import { messages } from './messages';
import styles from './offline-identifier.module.css';
import { OfflineIdentifierText } from './offline-identifier-text';
import { OfflineIdentifierState, useOfflineIdentifierState } from './use-offline-identifier-state';

interface TopHidingProps {
  withNetSearch?: boolean;
  withAutoIdle?: boolean;
}

/** The page probes the network by itself all the while: the spinner only shows that it does. */
const searchShownMs = 5000;

/** A strip above the app, which makes room for it. */
export function TopHiding({ withNetSearch = false, withAutoIdle = false }: TopHidingProps) {
  const [state, setState] = useOfflineIdentifierState({ autoIdle: withAutoIdle });
  const [isSearching, setIsSearching] = useState(false);
  const hide = () => {
    setState(OfflineIdentifierState.idle);
    setIsSearching(false);
  };
  // The unsent mark has to go along with the state: the hook turns idle back into lost while
  // showUnsent is not null, so hide alone would leave the strip standing.
  const dismiss = () => {
    hide();
    networkStatusState.set(() => ({ showUnsent: null }));
  };
  // Called during render, so React renders again before the restored text is shown. It does not
  // loop, because hide clears isSearching.
  if (isSearching && state === OfflineIdentifierState.restored) hide();

  // A second click within the 5000 ms changes no state, so it does not prolong the spinner.
  useEffect(() => {
    if (!isSearching) return undefined;
    const timer = setTimeout(() => setIsSearching(false), searchShownMs);
    return () => clearTimeout(timer);
  }, [isSearching]);

  return (
    <div className={classNames(styles.bar, styles[state], withAutoIdle && styles.autoIdle)}>
      {withNetSearch && (
        <Button
          size="s"
          mode="tertiary"
          appearance="neutral"
          before={isSearching ? <Spinner size="small" /> : <Icon24Search width={16} height={16} />}
          onClick={() => setIsSearching(true)}
        >
          {formatMessage(messages.search)}
        </Button>
      )}
      <OfflineIdentifierText state={state} />
      {withNetSearch && (
        <Button
          size="s"
          mode="tertiary"
          appearance="neutral"
          before={<Icon16Cancel />}
          aria-label={formatMessage(messages.hide)}
          onClick={dismiss}
        />
      )}
    </div>
  );
}
