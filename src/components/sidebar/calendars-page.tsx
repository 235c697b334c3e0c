/*
 * Chooses what the calendars panel shows: a skeleton, a stub with a retry button, or the offered
 * calendars above the accepted ones. The choice rests on whether there are calendars in hand, so a
 * reload or an error does not take away a list that is already drawn.
 */
import { useAcceptedCalendars, useCalendars } from '@/client/models';
import { useIsStuck } from '@/client/network';
import { UNACCEPTED_CALENDARS } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { EmptyStateStub, MascotVariant, SkeletonList } from '@/ui/elements';
import { useSkipFirstEffect } from '@/ui/screen';
import { useIsSidebarOpen } from '@/ui/state';
import styles from './calendars-page.module.css';
import { CalendarsList } from './list/calendars-list';
import { messages } from './messages';
import { UnacceptedCalendars } from './offers/unaccepted-calendars';

export function CalendarsPage() {
  const { calendars, loading, error, refetch } = useCalendars();
  const { acceptedCalendars, unacceptedCalendars } = useAcceptedCalendars(calendars);
  const isStuck = useIsStuck(loading);
  const isSidebarOpen = useIsSidebarOpen();
  // The closed panel keeps its list, while other people and devices change the calendars.
  useSkipFirstEffect(() => {
    // The first run is skipped, so mounting does not ask for the calendars a second time; closing
    // the panel asks for nothing.
    if (isSidebarOpen) refetch();
  }, [isSidebarOpen]);

  // The order matters: a load that is stuck must fall through to the retry stub below instead of
  // keeping the skeleton.
  if (calendars.length === 0 && loading && !isStuck)
    return <SkeletonList count={6} withAvatar className={styles.skeleton} />;
  if (calendars.length === 0 && (error || isStuck)) {
    return (
      <div>
        <EmptyStateStub
          mascotVariant={MascotVariant.WITH_RAISED_EYEBROW}
          title={formatMessage(messages.loadFailed)}
          buttonText={formatMessage(messages.retry)}
          onButtonClick={() => void refetch()}
        />
      </div>
    );
  }
  // An empty answer without an error also comes here, since the list can still draw empty groups
  // with their add buttons.
  return (
    <>
      {UNACCEPTED_CALENDARS && <UnacceptedCalendars calendars={unacceptedCalendars} />}
      <CalendarsList calendars={acceptedCalendars} />
    </>
  );
}
