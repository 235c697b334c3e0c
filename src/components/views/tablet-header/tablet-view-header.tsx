import { setHours } from 'date-fns';
import type { PropsWithChildren } from 'react';
import { useOpenCreateEventForm } from '@/client/screen';
import { useViewStateFromPath } from '@/client/view-state';
import { AddEventButton } from '@/components/controls';
import { getDefaultEventInterval } from '@/components/services';
import { toUserTimezone } from '@/config/user-time';
import { NavigationMenuButton } from '@/shell/touch';
import { getVexor } from '@/telemetry/radar';
import styles from './tablet-view-header.module.css';

/** On a tablet the menu of the views and the button for a new event float over the page's bottom corners. */
export function TabletViewHeader({ children }: PropsWithChildren) {
  const { viewDate } = useViewStateFromPath();
  const openCreateForm = useOpenCreateEventForm({ openInCurrentWebview: true });
  const createEvent = () => {
    getVexor().send('tblt_crt_evt');
    const { startDate, endDate } = getDefaultEventInterval({
      date: setHours(viewDate, toUserTimezone().getHours()),
    });
    openCreateForm({ from: startDate, to: endDate });
  };
  return (
    <>
      <NavigationMenuButton />
      <div className={styles.addButton}>
        <AddEventButton testId="new-event-button" onClick={createEvent} />
      </div>
      {children}
    </>
  );
}
