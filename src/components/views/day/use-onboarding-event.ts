/*
 * Builds a made-up event for the day grid from one of two texts, or gives undefined when
 * onboarding is disabled or the configured variant is not in the table.
 */
import { addHours, startOfHour } from 'date-fns';
import { useMemo } from 'react';
import { type GridEventData, ONBOARDING_EVENT_URI } from '@/components/views/grid';
import { Access, AttendeeStatus } from '@/config';
import { CALENDAR_DEFAULT_COLOR, ONBOARDING_VARIANT } from '@/config/constants';
import { toUserTimezone } from '@/config/user-time';
import { formatMessage, type Message, NEWLINE } from '@/foundation/messages';
import { messages } from './messages';

/**
 * The type is partial, so a lookup by an unknown variant counts as possibly undefined and has to
 * be handled.
 */
const VARIANTS: Partial<Record<string, { title: Message; hours: number }>> = {
  DayA: { title: messages.onboardingA, hours: 1 },
  DayB: { title: messages.onboardingB, hours: 2 },
};

/** An event that is never stored: at the next full hour it invites a new user to create a real one. */
export function useOnboardingEvent({ disableOnboarding }: { disableOnboarding: boolean }): {
  onboardingTempEvent: GridEventData | undefined;
} {
  const variant = disableOnboarding ? undefined : VARIANTS[ONBOARDING_VARIANT];
  // 10:20 gives 11:00, and so does 10:00 sharp. Kept as a number, it compares equal on each render
  // within the hour, so the memo below holds; a new Date would rebuild the event every time.
  const start = addHours(startOfHour(toUserTimezone()), 1).getTime();

  const onboardingTempEvent = useMemo(
    () =>
      variant && {
        uri: ONBOARDING_EVENT_URI,
        uid: ONBOARDING_VARIANT,
        title: formatMessage(variant.title, { lsep: NEWLINE }),
        from: new Date(start),
        to: addHours(start, variant.hours),
        fullDay: false,
        recurrenceID: null,
        access: Access.FULL,
        status: AttendeeStatus.ACCEPTED,
        isConfroom: false,
        isAllowedToSuggestAlternativeTime: false,
        calendar: { uid: '', color: CALENDAR_DEFAULT_COLOR },
      },
    [variant, start],
  );
  return { onboardingTempEvent };
}
