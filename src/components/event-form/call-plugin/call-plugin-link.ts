/*
 * Registers the event form's handlers on the shared iframeSdk while the form is mounted with the
 * plug-in. Small builders make the handlers: some read a value from the form state, and others
 * write the link or the description into it. Each answer is an object with a value field, which
 * InternalSDK posts back to the frame.
 */
import { useEffect } from 'react';
import type { EventFormState, SetEventFormState } from '@/components/form-model';
import { AttendeeRole } from '@/config';
import { CoreError } from '@/foundation/errors';
import { hasKey, isString } from '@/foundation/guards';
import { useLatestCallback } from '@/foundation/state/react';
import { getEventTitle } from '@/ui/text';
import { toUserZoneIfEnabled } from '@/ui/view-state';
import { iframeSdk } from './iframe-sdk';

/** Lets the plug-in of the video calls read the event, and write its link and description. */
function useEventFormSdkHandlers(
  currentFormState: EventFormState,
  setCurrentFormState: SetEventFormState,
): void {
  const getState = useLatestCallback(() => currentFormState);

  // Setting a handler replaces the earlier one of the same name, so a repeated run adds no
  // duplicates.
  useEffect(() => {
    const { handlers } = iframeSdk;
    // The state is fetched when the plug-in asks, not when the handler is registered, so an answer
    // reflects edits made since then.
    const reading = (read: (state: EventFormState) => unknown) => () => ({ value: read(getState()) });
    const listing = (role: AttendeeRole) =>
      reading(({ attendees }) =>
        attendees.filter((attendee) => attendee.role === role).map(({ email }) => email),
      );
    // The form holds the user's wall clock. Whole days travel as they are held.
    const readingTime = (end: 'from' | 'to') =>
      reading((state) => (state.fullDay ? state[end] : toUserZoneIfEnabled(state[end])).toISOString());
    // The check comes before the update, so a payload such as a number leaves the form untouched.
    // The thrown error is caught in InternalSDK and goes back to the plug-in as an error answer.
    const writing = (field: 'call' | 'description') => (payload: unknown) => {
      if (!hasKey(payload, 'value') || !isString(payload.value)) {
        throw new CoreError('The value must be a text', { kind: 'CALL_PLUGIN/BAD_VALUE' });
      }
      const { value } = payload;
      setCurrentFormState((state) => ({ ...state, [field]: value }));
      return { value };
    };

    handlers.getEventTitle.set(reading(({ title }) => getEventTitle(title)));
    handlers.getEventFromDateTime.set(readingTime('from'));
    handlers.getEventToDateTime.set(readingTime('to'));
    // A null value tells the plug-in that the event does not repeat.
    handlers.getEventRecurrence.set(
      reading(({ recurrence }) => (recurrence.freq === 'never' ? null : { ...recurrence })),
    );
    handlers.getEventLocation.set(reading(({ location }) => location.description));
    handlers.getEventCallLink.set(reading(({ call }) => call));
    handlers.setEventCallLink.set(writing('call'));
    handlers.getEventDescription.set(reading(({ description }) => description));
    handlers.setEventDescription.set(writing('description'));
    handlers.getEventRequiredAttendees.set(listing(AttendeeRole.REQUIRED));
    handlers.getEventOptionalAttendees.set(listing(AttendeeRole.OPTIONAL));
  }, [getState, setCurrentFormState]);
}

/** Draws nothing: it is a component so that its code loads only where the plug-in is offered. */
export function CallPluginLink({ state, setState }: { state: EventFormState; setState: SetEventFormState }) {
  useEventFormSdkHandlers(state, setState);
  return null;
}
