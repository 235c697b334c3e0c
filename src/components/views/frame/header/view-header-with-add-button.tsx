/*
 * Puts the header, the create button and the children next to each other without an element around
 * them. The button needs its flag and a mode other than ML_EVENTS; its id lets
 * toggleAddButtonVisibility hide it from elsewhere.
 */
import type { ReactNode } from 'react';
import { AddEventButton } from '@/components/controls';
import { TouchViewMode } from '@/config';
import { TOUCH_ADD_EVENT_BUTTON_ENABLED } from '@/config/constants';
import { useViewStateFromPath } from '@/ui/view-state';
import styles from './add-button.module.css';
import { ADD_BUTTON_ID } from './toggle-add-button-visibility';
import { useCreateEventButton } from './use-create-event-button';
import { ViewHeader } from './view-header';

export function ViewHeaderWithAddButton({ children }: { children?: ReactNode }) {
  const { viewMode } = useViewStateFromPath();
  // Called even when no button is drawn, since hooks must run on every render.
  const createEvent = useCreateEventButton();

  return (
    <>
      <ViewHeader />
      {TOUCH_ADD_EVENT_BUTTON_ENABLED && viewMode !== TouchViewMode.ML_EVENTS && (
        <AddEventButton
          id={ADD_BUTTON_ID}
          className={styles.addButton}
          testId="new-event-button"
          onClick={createEvent}
        />
      )}
      {children}
    </>
  );
}
