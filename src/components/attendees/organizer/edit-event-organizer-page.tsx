/*
 * Shows the organizer change as a page of its own, with the event taken from the uid and calendar
 * of the query string. Closing the form and pressing back both lead to closePopup.
 */
import { useLocation } from 'react-router';
import { isString } from '@/foundation/guards';
import { EDIT_EVENT_ORGANIZER_TITLE, getSearchParams, normalizeUrlParams } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { TitledNativeRoute, useBackPress, useNativeToolbarLayout } from '@/ui/native';
import { ChangeEventOrganizerModal } from './change-event-organizer-modal';
import styles from './organizer.module.css';

const toolbarRoute = new TitledNativeRoute('event/changeOrganizer', { title: EDIT_EVENT_ORGANIZER_TITLE });
/**
 * The bridge is looked up at each call, not when the module loads.
 */
const closePopup = () => MailCoreBridge.get().closePopup();

export default function EditEventOrganizerPage() {
  // Both values must be strings; with one missing, eventUriObject is undefined and handing over
  // sends nothing.
  const { uid, calendar } = normalizeUrlParams(getSearchParams(useLocation().search));
  useNativeToolbarLayout(toolbarRoute);
  useBackPress(false, closePopup);

  return (
    <div className={styles.page}>
      <ChangeEventOrganizerModal
        closeEventForm={closePopup}
        eventUriObject={isString(uid) && isString(calendar) ? { uid, calendar } : undefined}
      />
    </div>
  );
}
