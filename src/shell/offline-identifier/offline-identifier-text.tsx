/*
 * Chooses the words of the bar from the state handed down to it and from the network's own
 * readings, taken here through hooks. The state alone does not suffice, since the state hook also
 * reports lost on an online page that has unsent changes. The result is either a link button that
 * shows those changes or an icon with a short text.
 */
import type { ComponentType, PropsWithChildren } from 'react';
import { useIsOffline, useShowUnsent } from '@/client/network';
import { formatMessage } from '@/foundation/messages';
import { Button, classNames, getFloatingLetters } from '@/kit';
import { Icon24Offline, Icon24Online } from '@/kit/icons';
import { AppHeadline } from '@/ui/elements';
import { messages } from './messages';
import styles from './offline-identifier.module.css';
import { OfflineIdentifierState } from './use-offline-identifier-state';

interface OfflineIdentifierTextProps {
  state: OfflineIdentifierState;
  TextPartComponent?: ComponentType<PropsWithChildren>;
  className?: string;
}

function HeadlineText({ children }: PropsWithChildren) {
  return (
    <AppHeadline level="2" weight="1" Component="span">
      {children}
    </AppHeadline>
  );
}

/** An idle bar keeps the words with which it slides away. */
export function OfflineIdentifierText({
  state,
  TextPartComponent = HeadlineText,
  className,
}: OfflineIdentifierTextProps) {
  const isOffline = useIsOffline();
  const showUnsent = useShowUnsent();
  const isLost = state === OfflineIdentifierState.lost;
  // Being offline goes first: without a network the plain offline words show even if changes are
  // unsent, and the button takes their place once the page is online and the state is still lost.
  if (isLost && !isOffline && showUnsent) {
    return (
      <span className={classNames(styles.text, className)} role="status">
        <Button size="s" mode="link" appearance="negative" className={styles.unsent} onClick={showUnsent}>
          <span style={getFloatingLetters()}>{formatMessage(messages.unsent)}</span>
        </Button>
      </span>
    );
  }
  const Icon = isLost ? Icon24Offline : Icon24Online;
  return (
    <span className={classNames(styles.text, className)} role="status">
      <Icon width={16} height={16} />
      <TextPartComponent>
        <span style={getFloatingLetters()}>{formatMessage(isLost ? messages.lost : messages.restored)}</span>
      </TextPartComponent>
    </span>
  );
}
