/*
 * Renders a stretched button that starts a blank event for the viewed day, with the empty agenda
 * as its source. It takes just two of the onboarding props, so a screen can place it without
 * handing over the week's interval.
 */
import { formatMessage } from '@/foundation/messages';
import { SecondaryButton } from '@/ui/elements';
import { getTestIdProps } from '@/ui/test-attributes';
import { AGENDA_TEST_IDS } from '../agenda-test-ids';
import { messages } from '../messages';
import { startBlankEvent } from '../suggestions/start-event';
import { EMPTY_AGENDA_SOURCE, type OnboardingProps } from './onboarding-props';

export function OnboardingCreateEventButton({
  viewDate,
  onCreateEvent,
}: Pick<OnboardingProps, 'viewDate' | 'onCreateEvent'>) {
  return (
    <SecondaryButton
      stretched
      onClick={() => startBlankEvent({ selectedDate: viewDate, onCreateEvent, source: EMPTY_AGENDA_SOURCE })}
      {...getTestIdProps(AGENDA_TEST_IDS.emptyStateCreateEventButton)}
    >
      {formatMessage(messages.createEventButtonText)}
    </SecondaryButton>
  );
}
