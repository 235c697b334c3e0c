/*
 * Draws the calendar screen for one day: a heading, buttons to the neighbouring days, the events,
 * and a footer with notices and a button for a new event. `FirstScreen` supplies the Apollo client
 * and the theme, and the data hooks work only beneath that provider. `DayScreen` holds the chosen
 * day and passes it to the query, the list and the creation of events. Network state and theme
 * reach React through subscriptions.
 */
import { ApolloProvider } from '@apollo/client/react';
import { addDays, startOfToday } from 'date-fns';
import { useEffect, useState, useSyncExternalStore } from 'react';
import type { GraphqlClient } from '@/client/graphql';
import { networkStatus } from '@/client/network';
import { superappConfig } from '@/config';
import { formatDayMonth, getDayOfWeekOrRelative } from '@/config/date-texts';
import { capitalize } from '@/foundation/guards';
import { formatMessage, type Message } from '@/foundation/messages';
import { AppearanceScope, Button, Footnote, IconButton, Subhead, Title } from '@/kit';
import { Icon24Add, Icon24ChevronLeft, Icon24ChevronRight } from '@/kit/icons';
import { MailCoreBridge } from '@/storage/bridge';
import { DayList } from './day-list';
import styles from './first-screen.module.css';
import { useCreateEvent } from './use-create-event';
import { useDayEvents } from './use-day-events';

const messages = {
  previousDay: { id: 'firstScreen.previousDay', defaultMessage: 'Предыдущий день' },
  nextDay: { id: 'firstScreen.nextDay', defaultMessage: 'Следующий день' },
  create: { id: 'firstScreen.create', defaultMessage: 'Создать событие' },
  offline: { id: 'firstScreen.offline', defaultMessage: 'Нет подключения к интернету' },
  stale: { id: 'firstScreen.stale', defaultMessage: 'Не удалось обновить события' },
  retry: { id: 'firstScreen.retry', defaultMessage: 'Повторить' },
} satisfies Record<string, Message>;

interface FirstScreenProps {
  client: GraphqlClient;
}

/** One day of the calendar, as long as the calendar has no other views. */
export function FirstScreen({ client }: FirstScreenProps) {
  const theme = useNativeTheme();
  // With no dependencies this runs after the first commit, so the spinner is not told to go before
  // the screen has been rendered.
  useEffect(() => MailCoreBridge.get().hideSpinner(), []);
  return (
    <ApolloProvider client={client}>
      <AppearanceScope value={theme}>
        <main className={styles.screen}>
          <DayScreen />
        </main>
      </AppearanceScope>
    </ApolloProvider>
  );
}

function DayScreen() {
  // `startOfToday` is passed, not called, so React runs it for the initial state only. The buttons
  // move by calendar days rather than by 24 hours, so a clock change between two days does not
  // shift the hour.
  const [day, setDay] = useState(startOfToday);
  const { events, isFailed, retry } = useDayEvents(day);
  const { createEvent, isCreating, failure } = useCreateEvent();
  const isOffline = useIsOffline();
  // A day of which nothing is known says so itself, in the place of its events.
  const isStale = isFailed && events !== undefined;
  // The order is the priority: a failed creation, then a missing network, then a failed refresh.
  // If none applies the value is `false` and no text is drawn. The retry button depends on
  // `isStale` alone, so it can stand beside any of the three texts.
  const notice = failure ?? ((isOffline && messages.offline) || (isStale && messages.stale));
  // The `status` element stays in the page even while empty, because screen readers announce
  // changes inside a live region that already exists.
  return (
    <>
      <header className={styles.header}>
        <div className={styles.heading}>
          <Footnote className={styles.user}>{superappConfig.SUPERAPP_USER_EMAIL}</Footnote>
          <Title Component="h1">{formatDayMonth(day)}</Title>
          <Subhead className={styles.weekday}>{capitalize(getDayOfWeekOrRelative(day))}</Subhead>
        </div>
        <IconButton label={formatMessage(messages.previousDay)} onClick={() => setDay(addDays(day, -1))}>
          <Icon24ChevronLeft />
        </IconButton>
        <IconButton label={formatMessage(messages.nextDay)} onClick={() => setDay(addDays(day, 1))}>
          <Icon24ChevronRight />
        </IconButton>
      </header>
      {/* Another day begins at its top. */}
      <div key={day.getTime()} className={styles.day}>
        <DayList day={day} events={events} isFailed={isFailed} onRetry={retry} />
      </div>
      <footer className={styles.footer}>
        <div className={styles.notice} role="status">
          {notice && <Subhead>{formatMessage(notice)}</Subhead>}
          {isStale && (
            <Button mode="tertiary" onClick={retry}>
              {formatMessage(messages.retry)}
            </Button>
          )}
        </div>
        <Button
          size="l"
          stretched
          before={<Icon24Add />}
          loading={isCreating}
          onClick={() => createEvent(day)}
        >
          {formatMessage(messages.create)}
        </Button>
      </footer>
    </>
  );
}

/** By what the page finds out, or by what the native app has said at the start. */
function useIsOffline(): boolean {
  // React calls the second function while rendering and after each notice, and renders again only
  // if the boolean differs. `on` has to return the function that ends the subscription.
  const isOnline = useSyncExternalStore(
    (listener) => networkStatus.on(listener),
    () => networkStatus.isOnline(),
  );
  // Either source alone is enough: with the flag false the result is true even while
  // `networkStatus` reports a connection.
  return !isOnline || !superappConfig.SUPERAPP_NETWORK_ENABLED;
}

/** The injected theme, and after it what the person chooses in the native app. */
function useNativeTheme(): 'light' | 'dark' {
  // The state holds whatever name arrived last, and the return line narrows it: an unknown name,
  // or a missing payload that `String` turns into 'undefined', gives light.
  const [theme, setTheme] = useState(superappConfig.SUPERAPP_THEME);
  useEffect(() => MailCoreBridge.get().subscribe('SetTheme', (payload) => setTheme(String(payload))), []);
  return theme === 'dark' ? 'dark' : 'light';
}
