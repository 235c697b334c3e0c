/*
 * Shows the page of drafts: a spinner while they load, then the list, or an empty state with a way
 * to the calendar. Beside that it rereads the storage when the bridge polls, and regularly drops
 * submitted drafts whose events turn out to exist. Several effects depend on the identity of
 * draftsArray, so a new array on each render would send the count again and restart the check.
 */
import { useEffect } from 'react';
import { noop } from '@/foundation/functions';
import { formatMessage } from '@/foundation/messages';
import { Spinner } from '@/kit';
import { getSearchParams, locationService } from '@/navigation';
import { BRIDGE_IN_EVENTS } from '@/storage/bridge';
import { useBridgeSubscription } from '@/storage/bridge/react';
import { endGoToDrafts } from '@/telemetry/keeper';
import { getVexor } from '@/telemetry/radar';
import { EmptyStateStub, MascotVariant } from '@/ui/elements';
import {
  TitledNativeRoute,
  useBackPress,
  useInitializationAnalytics,
  useNativeToolbarLayout,
  useSidebarToggle,
} from '@/ui/native';
import { useCloseEventForm } from '@/ui/screen';
import { dropSubmittedDrafts } from './draft-actions';
import { DraftList } from './draft-list';
import { getDraftsFromStorage } from './draft-storage';
import styles from './drafts.module.css';
import { messages } from './messages';
import { sendDraftStatistic } from './send-draft-statistic';
import { useDrafts } from './use-drafts';

const toolbarRoute = new TitledNativeRoute('draft', { title: formatMessage(messages.pageTitle) });

const sendCount = (num: number) => getVexor().sendToTrakimo('draft_events_count', { num });
/**
 * Zero is reported by the empty state, as the count effect below skips it.
 */
const sendNoDrafts = () => sendCount(0);

/** Their events may still wait for the network. */
const SUBMITTED_CHECK_MS = 5000;

export default function DraftPage() {
  const { draftsArray, sortedDrafts, nearestForToday, loading } = useDrafts();
  const closePage = useCloseEventForm();
  const count = draftsArray.length;

  useNativeToolbarLayout(toolbarRoute);
  useSidebarToggle();
  useBackPress(false, locationService.history.back);
  // The result can be ignored because reading also puts the drafts into the shared state.
  useBridgeSubscription(BRIDGE_IN_EVENTS.Poll, () => void getDraftsFromStorage());
  useInitializationAnalytics({ successCondition: !loading });

  // Ends the timing and reports the page once loading is over, not at the first render.
  useEffect(() => {
    if (loading) return;
    endGoToDrafts();
    sendDraftStatistic('draft_page_loaded');
  }, [loading]);

  useEffect(() => {
    if (draftsArray.length > 0) sendCount(draftsArray.length);
  }, [draftsArray]);

  // Checks at once and then every 5000 ms. A new draftsArray replaces the timer, so that check
  // does not go on with the old drafts. When none is submitted, the call returns before it asks
  // for a client.
  useEffect(() => {
    // A failed check is dropped silently, and the next tick tries again.
    const check = () => void dropSubmittedDrafts(draftsArray).catch(noop);
    check();
    const timer = setInterval(check, SUBMITTED_CHECK_MS);
    return () => clearInterval(timer);
  }, [draftsArray]);

  const goToCalendar = () => {
    getVexor().sendToTrakimo('goto_events');
    closePage(getSearchParams().date);
  };

  // Has to come before the count, or the empty state could show and report zero while drafts are
  // still loading.
  if (loading) return <Spinner size="medium" className={styles.spinner} />;
  if (count > 0) return <DraftList days={sortedDrafts} nearestDay={nearestForToday} />;
  return (
    <EmptyStateStub
      flexGrow
      mascotVariant={MascotVariant.SLIGHTLY_SMILING}
      title={formatMessage(messages.empty)}
      buttonText={formatMessage(messages.goToCalendar)}
      onButtonClick={goToCalendar}
      sendAnalytic={sendNoDrafts}
    />
  );
}
