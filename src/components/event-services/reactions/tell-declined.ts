/*
 * Tells the person in a toast which meeting or times they have declined, and offers the way back
 * to the event. A refusal is stored by uid and told at once, or, while a form page is open, at a
 * later page change. Its status is read from the cache only when it is told, and watched for as
 * long as the toast stands.
 */
import { type ApolloClient, gql } from '@apollo/client/core';
import { getEventCacheId } from '@/client/graphql';
import type { EventURI } from '@/client/graphql/documents';
import { toDisplayDates } from '@/client/models';
import { AttendeeStatus, RecurrenceRange } from '@/config';
import { formatDayMonth } from '@/config/date-texts';
import { toLocalDate } from '@/foundation/dates';
import { noop } from '@/foundation/functions';
import { defineMessages, formatMessage } from '@/foundation/messages';
import { getSearchParams, isFormPage, NavigationService, pageChanges, routes } from '@/navigation';
import { answerNews, noteAnswerToast } from '@/ui/changes';
import { notifyStack, withTitles } from '@/ui/toasts';

const messages = defineMessages('declined', {
  whole: 'Вы не идёте{titles}',
  one: 'Вы не идёте {day}{titles}',
  following: 'Вы не идёте с {day}{titles}',
  change: 'Изменить ответ',
});

const DECLINED_EVENT = gql`
  fragment DeclinedEvent on Event {
    title
    from
    to
    fullDay
    status
  }
`;

/** By the events' uids. On its own page, an event still shows the answers. */
const untold = new Map<string, () => void>();
// An event with news of an answer no longer needs its waiting refusal told.
answerNews.subscribe((uid) => void untold.delete(uid));
let stopWaiting = noop;

function openEvent({ uid, calendar, recurrenceID }: EventURI): void {
  const navigation = NavigationService.get();
  const { theme, source } = getSearchParams();
  const location = routes.edit.getLocation({ theme, source, uid, calendar, recurrenceId: recurrenceID });
  navigation.steer(() => void navigation.navigate(location));
}

function tell(client: ApolloClient<object>, uri: EventURI, recurrenceRange: RecurrenceRange | null): void {
  const id = getEventCacheId({ ...uri, calendar: { uid: uri.calendar } });
  const event = client.readFragment({ id, fragment: DECLINED_EVENT });
  // The person has changed their mind before leaving its page.
  if (event?.status !== AttendeeStatus.DECLINED) return;
  const { from } = toDisplayDates(event);
  // No recurrenceID, no range or ALL all mean the whole event. ONE names a single day, FOLLOWING
  // the day from which it holds.
  const isPart = uri.recurrenceID && recurrenceRange && recurrenceRange !== RecurrenceRange.ALL;
  const part = recurrenceRange === RecurrenceRange.ONE ? messages.one : messages.following;
  const toast = notifyStack.showCustom({
    text: withTitles(isPart ? part : messages.whole, event.title ? [event.title] : [], {
      day: formatDayMonth(toLocalDate(from, event.fullDay)),
    }),
    additionalAction: { text: formatMessage(messages.change), onClick: () => openEvent(uri) },
    autohide: false,
    goesWhenRead: true,
  });
  noteAnswerToast([uri.uid], toast);
  // Whoever moves the meeting invites to it anew.
  const status = client.watchFragment<{ status?: AttendeeStatus }>({ fragment: DECLINED_EVENT, from: id });
  const watch = status.subscribe(({ data }) => {
    if (data.status !== AttendeeStatus.DECLINED) notifyStack.removeNotify(toast);
  });
  // Without this the cache would be watched on after the toast has gone.
  notifyStack.whenGone(toast, () => watch.unsubscribe());
}

function tellAll(): void {
  // The subscription stays, so the next page change tries again.
  if (isFormPage()) return;
  stopWaiting();
  for (const tellOne of untold.values()) tellOne();
  untold.clear();
}

/** No view shows a declined event any more. This leads back to it, since the wrong answer is easily tapped. */
export function tellDeclined(...refusal: Parameters<typeof tell>): void {
  // A second refusal of the same uid replaces the first, so one toast tells the latest.
  untold.set(refusal[1].uid, () => tell(...refusal));
  stopWaiting();
  // Subscribed before the first try, because `tellAll` ends the subscription once it has told
  // everything.
  stopWaiting = pageChanges.subscribe(tellAll);
  tellAll();
}
