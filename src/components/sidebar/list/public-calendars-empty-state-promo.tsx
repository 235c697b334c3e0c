/*
 * Shows a card that invites the user to add public calendars, and reports when it is seen, used or
 * closed. The parent decides whether it stands there at all; closing changes the shared state,
 * which the parent reads.
 */
import { useEffect } from 'react';
import {
  sendEmptyStatePromoAddStat,
  sendEmptyStatePromoCloseStat,
  sendEmptyStatePromoShownStat,
} from '@/client/models';
import { formatMessage, NBSP } from '@/foundation/messages';
import { Button, IconButton } from '@/kit';
import { Icon16Cancel } from '@/kit/icons';
import { AppHeadline, AppSubhead } from '@/ui/elements';
import { closePublicCalendarsEmptyStatePromo, useIsSidebarOpen } from '@/ui/state';
import { messages } from '../messages';
import styles from '../sidebar-card.module.css';

async function close(): Promise<void> {
  // The statistic waits for the closing to finish, so a failed closing is not counted.
  await closePublicCalendarsEmptyStatePromo();
  sendEmptyStatePromoCloseStat();
}

/** Stands in the group of public calendars while the user has none of them. */
export function PublicCalendarsEmptyStatePromo({ onAdd }: { onAdd: () => void }) {
  const isSidebarOpen = useIsSidebarOpen();
  // Runs on mount and whenever the panel opens or closes. The card may stay mounted in a closed
  // panel, so mounting alone does not mean it was seen; each reopening counts as another showing.
  useEffect(() => {
    if (isSidebarOpen) sendEmptyStatePromoShownStat();
  }, [isSidebarOpen]);

  // Adding leaves the card in place: it does not call close, and goes once the parent stops
  // drawing it.
  function add(): void {
    onAdd();
    sendEmptyStatePromoAddStat();
  }

  return (
    <div className={styles.card}>
      <AppHeadline primary weight="2" Component="h2" className={styles.heading}>
        {formatMessage(messages.promoTitle, { nbsp: NBSP })}
      </AppHeadline>
      <AppSubhead secondary Component="p" className={styles.text}>
        {formatMessage(messages.promoText, { nbsp: NBSP })}
      </AppSubhead>
      <Button size="m" onClick={add}>
        {formatMessage(messages.promoAdd)}
      </Button>
      <div className={styles.corner}>
        <IconButton label={formatMessage(messages.close)} onClick={() => void close()}>
          <Icon16Cancel />
        </IconButton>
      </div>
    </div>
  );
}
