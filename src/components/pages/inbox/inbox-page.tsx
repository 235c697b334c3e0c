/*
 * Joins the inbox data to the agenda view and to the native shell around it: toolbar, sidebar,
 * back press and start-up analytics. `useInbox` drives the page, whose flags choose between
 * waiting, a failure with a retry, an empty stub and the rows. Clicks on rows and call links go to
 * handlers made by shared hooks, so the page itself holds no state.
 */
import type { FullDayRow, TimedRow } from '@/client/agenda-rows';
import { useInbox } from '@/client/inbox';
import { EVENT_LIST_TEST_IDS } from '@/components/form-model';
import {
  Agenda,
  AgendaFailure,
  ListPage,
  useCallLinkOpener,
  useOpenRow,
  useReactButtons,
} from '@/components/views/agenda';
import { NativeRouteName } from '@/config';
import { formatMessage, NBSP } from '@/foundation/messages';
import { INBOX_TITLE, locationService } from '@/navigation';
import { EmptyStateStub, MascotVariant } from '@/ui/elements';
import {
  TitledNativeRoute,
  useBackPress,
  useInitializationAnalytics,
  useNativeToolbarLayout,
  useSidebarToggle,
} from '@/ui/native';
import { isFirstHistoryEntryStandAlone, useCloseEventForm } from '@/ui/screen';
import { getTestIdProps } from '@/ui/test-attributes';
import { useToday } from '@/ui/view-state';
import styles from './inbox-page.module.css';
import { messages } from './messages';

const getRowTestId = (row: TimedRow) => EVENT_LIST_TEST_IDS.INBOX(row.title, row.eventStatus);
const getFullDayRowTestId = (row: FullDayRow) => EVENT_LIST_TEST_IDS.INBOX_FULL_DAY(row.title);

/**
 * Made once for the module, so that the toolbar hook gets the same object at each render.
 */
const toolbarRoute = new TitledNativeRoute('inbox', { routeName: NativeRouteName.INBOX, title: INBOX_TITLE });

/** The invitations that wait for an answer. */
export default function InboxPage() {
  // One date feeds the query, the empty stub and the agenda's selected day, so the three agree
  // within a render.
  const today = useToday();
  // The page counts as loading only until something has loaded, so a later refetch leaves the list
  // in place. The empty stub needs `loaded` too, or it would claim that there are no invitations
  // before that is known. The rows depend on `isEmpty` alone: days that are present are drawn even
  // when the failure block is.
  const { days, isEmpty, loading, loaded, refetch } = useInbox(today);
  const close = useCloseEventForm();
  const openEvent = useOpenRow(() => true);
  const openCall = useCallLinkOpener();

  useNativeToolbarLayout(toolbarRoute);
  useSidebarToggle();
  useBackPress(isFirstHistoryEntryStandAlone, () => locationService.history.back());
  // Failure means that loading has ended with nothing loaded; before the first request ends,
  // neither condition holds.
  useInitializationAnalytics({ successCondition: loaded, failureCondition: !loading && !loaded });

  return (
    <ListPage isLoading={loading && !loaded}>
      <div className={styles.inbox} {...getTestIdProps(EVENT_LIST_TEST_IDS.INBOX_GRID)}>
        {!loaded && <AgendaFailure onRetry={refetch} />}
        {loaded && isEmpty && (
          <EmptyStateStub
            flexGrow
            date={today}
            title={formatMessage(messages.empty, { nbsp: NBSP })}
            buttonText={formatMessage(messages.toCalendar)}
            onButtonClick={() => close()}
            mascotVariant={MascotVariant.SLIGHTLY_SMILING}
            testId={EVENT_LIST_TEST_IDS.EMPTY_STATE}
          />
        )}
        {!isEmpty && (
          <Agenda
            days={days}
            selectedDate={today}
            reactButtons={useReactButtons}
            eventTestId={getRowTestId}
            fullDayEventTestId={getFullDayRowTestId}
            onEventClick={openEvent}
            onFullDayEventClick={openEvent}
            onCallClick={openCall}
          />
        )}
      </div>
    </ListPage>
  );
}
