/*
 * Opens the create form from the page's address, over a stored draft, an unsaved event from the
 * navigation state, or an event still to be copied. The page reads the address once and waits for
 * the drafts only if it names one. NewEvent then fixes the initial state, and later changes of the
 * address, the active calendar or the drafts do not rebuild it.
 */
import { pick } from 'es-toolkit';
import { useEffect, useState } from 'react';
import { useLocation } from 'react-router';
import { useActiveCalendar } from '@/client/models';
import { type EventFormState, getDefaultEventFormState, OpenEvent } from '@/components/form-model';
import { type EventDraft, EventFormStateProvider } from '@/components/form-services';
import { CREATE_EVENT_TITLE } from '@/navigation';
import { lazyComponent } from '@/shell/lazy';
import { TitledNativeRoute, useInitializationAnalytics, useNativeToolbarLayout } from '@/ui/native';
import { useStoredDrafts } from '../drafts/use-stored-drafts';
import { FormWithConfrooms } from '../rooms/form-with-confrooms';
import { useSteadyTimes } from '../use-steady-times';
import { buildInitialState } from './build-initial-state';
import { CreateEventForm } from './create-event-form';
import { reportAddressOpened } from './create-statistics';
import { type CreateAddress, readCreateAddress } from './read-create-address';
import { useCreateBackPress } from './use-create-back-press';
import { useCreateOutcome } from './use-create-outcome';
import { useStartInUserZone } from './use-start-in-user-zone';

/**
 * A plain new event renders neither this nor the notice below, so their code is imported apart.
 */
const EventCopyLoader = lazyComponent(async () => (await import('./event-copy-loader')).EventCopyLoader);
const DraftCalendarNotice = lazyComponent(
  async () => (await import('./draft-calendar-notice')).DraftCalendarNotice,
);

const toolbarRoute = new TitledNativeRoute('create', { title: CREATE_EVENT_TITLE });

export default function CreateEventPage() {
  const { search, state } = useLocation();
  // Kept in state so that a change of the query string cannot swap the address under a form being
  // edited.
  const [address] = useState(() => readCreateAddress(search));
  const { draftsMap, loading } = useStoredDrafts();
  const { draftUid } = address;
  // Without a draft in the address the form need not wait, even while the drafts are loading.
  const isWaitingForDraft = Boolean(draftUid) && loading;

  useEffect(() => reportAddressOpened(address), [address]);
  useNativeToolbarLayout(toolbarRoute);
  useInitializationAnalytics({ successCondition: !isWaitingForDraft });

  // NewEvent must not mount earlier: it takes the draft on its first render and would ignore one
  // that came later. The return stands below the hooks, which have to run on each render.
  if (isWaitingForDraft) return null;
  // A copy of what the server has not got comes with the step to this page.
  const copy: EventDraft | undefined = address.isUnsaved ? state : undefined;
  // A draft uid goes before an unsaved event. If the map lacks that uid, the form opens with the
  // address alone.
  return <NewEvent address={address} draft={draftUid ? draftsMap?.[draftUid] : copy} />;
}

/** What stands in it counts as typed, so that nobody loses it unasked. In which calendar is the form's own choice. */
function openUnsaved(state: EventFormState): OpenEvent {
  // With these two in the base, the change below brings nothing new in them, while whatever else
  // differs from the defaults does.
  const openEvent = new OpenEvent({
    ...getDefaultEventFormState(),
    ...pick(state, ['calendar', 'reminders']),
  });
  openEvent.change(state);
  openEvent.rest();
  return openEvent;
}

function NewEvent({ address, draft }: { address: CreateAddress; draft?: EventDraft }) {
  const activeCalendar = useActiveCalendar();
  // Uses the active calendar as it is on the first render. If there is none by then, only the
  // address or a draft can bring reminders.
  const [initialState] = useState(() => buildInitialState(address, activeCalendar, draft));
  // One that comes later is not in this form.
  const [opened] = useState(draft);
  // Taken out so that the check below narrows its type; within the spread address it would stay
  // optional.
  const { eventToCopyUID } = address;

  return (
    <EventFormStateProvider
      mode="create"
      initialState={initialState}
      open={address.isUnsaved ? openUnsaved : undefined}
    >
      {eventToCopyUID && <EventCopyLoader {...address} eventToCopyUID={eventToCopyUID} />}
      {opened && <DraftCalendarNotice chosenUid={opened.calendar.uid} />}
      <NewEventForm address={address} rooms={opened?.rooms} />
    </EventFormStateProvider>
  );
}

/**
 * The rooms come separately, since buildInitialState leaves them out of the form's state.
 */
function NewEventForm({ address, rooms }: { address: CreateAddress; rooms?: EventDraft['rooms'] }) {
  const outcome = useCreateOutcome(address);
  useCreateBackPress(Boolean(address.draftUid));
  useStartInUserZone(address);
  useSteadyTimes();
  return (
    <FormWithConfrooms rooms={rooms}>
      <CreateEventForm {...outcome} isExistCross={false} isExistFreeBusyButton={false} />
    </FormWithConfrooms>
  );
}
