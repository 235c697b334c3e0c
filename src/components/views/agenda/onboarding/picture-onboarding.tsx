/*
 * Shows an empty week as a header with a comment, a button for a blank event and a list of ready
 * templates. The button and the list both work from viewDate and share onCreateEvent and the
 * source, so an event begun either way counts as coming from the empty agenda. The interval serves
 * the header alone.
 */
import { formatMessage } from '@/foundation/messages';
import { messages } from '../messages';
import { CreateEventSuggestionList } from '../suggestions/create-event-suggestion-list';
import styles from './onboarding.module.css';
import { OnboardingCreateEventButton } from './onboarding-create-event-button';
import { OnboardingHeader } from './onboarding-header';
import { EMPTY_AGENDA_SOURCE, type OnboardingProps } from './onboarding-props';
import { PICTURE_TEMPLATES } from './picture-templates';

export function PictureOnboarding({ from, to, viewDate, onCreateEvent }: OnboardingProps) {
  return (
    <div className={styles.screen}>
      <OnboardingHeader
        from={from}
        to={to}
        heading={formatMessage(messages.emptyTextVariant)}
        comment={formatMessage(messages.commentText)}
      />
      <OnboardingCreateEventButton viewDate={viewDate} onCreateEvent={onCreateEvent} />
      <CreateEventSuggestionList
        createEventActions={PICTURE_TEMPLATES}
        selectedDate={viewDate}
        onCreateEvent={onCreateEvent}
        source={EMPTY_AGENDA_SOURCE}
      />
    </div>
  );
}
