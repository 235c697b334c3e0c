import type { PropsWithChildren } from 'react';
import { AddEventButton } from '@/components/controls';
import { useCreateEventButton } from '@/components/views/frame';
import { NavigationMenuButton } from '@/shell/touch';
import { getVexor } from '@/telemetry/radar';
import styles from './tablet-view-header.module.css';

/** On a tablet the menu of the views and the button for a new event float over the page's bottom corners. */
export function TabletViewHeader({ children }: PropsWithChildren) {
  const openCreateForm = useCreateEventButton({ openInCurrentWebview: true });
  const createEvent = () => {
    getVexor().send('tblt_crt_evt');
    openCreateForm();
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
