import { formatMessage } from '@/foundation/messages';
import { Button } from '@/kit';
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
    <Button
      size="l"
      mode="secondary"
      appearance="neutral"
      stretched
      onClick={() => startBlankEvent({ selectedDate: viewDate, onCreateEvent, source: EMPTY_AGENDA_SOURCE })}
      {...getTestIdProps(AGENDA_TEST_IDS.emptyStateCreateEventButton)}
    >
      {formatMessage(messages.createEventButtonText)}
    </Button>
  );
}
