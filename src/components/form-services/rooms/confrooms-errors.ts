/*
 * Decides whether the rooms block the saving of an event and puts the reason into words. The
 * form's error flag says that there is a problem; the loading flags of the rooms state then tell a
 * failed load from rooms that are really taken.
 */
import { EventFormError } from '@/config';
import { CONFROOMS_USING_CALENDAR_FORM } from '@/config/constants';
import { formatMessage, type Message, pluralize } from '@/foundation/messages';
import { useGlobalState } from '@/foundation/state/react';
import { confroomsState, selectBusyConfrooms } from '@/ui/state';
import { useEventFormState } from '../form-context';
import { messages } from './messages';

export const ErrorVariant = { BUSY: 0, NOT_LOADED: 1 } as const;

/**
 * The number goes in front of the plural form that fits it: 1 gives '1 переговорная занята,
 * выберите другую'. Null means there is nothing to tell.
 */
export function describeBusyConfrooms(count: number): string | null {
  if (count === 0) return null;
  return `${count} ${formatMessage(pluralize<Message>(count, messages.busyOne, messages.busyFew, messages.busyMany))}`;
}

/**
 * Reads the state at the moment of the call and does not subscribe, so a component that shows the
 * number needs its own subscription.
 */
export const countBusyConfrooms = () => selectBusyConfrooms()?.length ?? 0;

/** Why the rooms keep the form from being saved. */
export function useConfroomsFormError(): { error: string | null; variant: 0 | 1 } | undefined {
  const { errors } = useEventFormState();
  const [{ isRecurrenceDatesLoadingError, isConfroomOverlapsLoadingError }] = useGlobalState(confroomsState);
  // Undefined means no error at all. A returned object is an error even if its text is null, which
  // happens when the count is 0.
  if (!CONFROOMS_USING_CALENDAR_FORM || !errors[EventFormError.CONFROOMS_ERROR]) return undefined;
  if (!isRecurrenceDatesLoadingError && !isConfroomOverlapsLoadingError) {
    return { error: describeBusyConfrooms(countBusyConfrooms()), variant: ErrorVariant.BUSY };
  }
  // If both loads failed, the message about the series wins.
  const error = formatMessage(
    isRecurrenceDatesLoadingError ? messages.seriesFailed : messages.overlapsFailed,
  );
  return { error, variant: ErrorVariant.NOT_LOADED };
}
