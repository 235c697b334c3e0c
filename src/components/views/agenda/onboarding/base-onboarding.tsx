/*
 * Fills the screen of an empty agenda with a heading, a button for a new event and a list of
 * templates. Everything here is fixed content; the dates and the create callback come from the
 * caller.
 */
import { formatMessage } from '@/foundation/messages';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import { CreateEventSuggestionList } from '../suggestions/create-event-suggestion-list';
import { CREATE_EVENT_SUGGESTIONS } from '../suggestions/templates';
import styles from './onboarding.module.css';
import { OnboardingCreateEventButton } from './onboarding-create-event-button';
import { OnboardingHeaderTypography } from './onboarding-header';
import { EMPTY_AGENDA_SOURCE, type OnboardingProps } from './onboarding-props';

export function BaseOnboarding({ from, to, viewDate, onCreateEvent, testId }: OnboardingProps) {
  // `from` and `to` serve the header alone, while `viewDate` goes to both ways of creating an
  // event. The source constant marks these templates as shown on an empty agenda.
  return (
    <div className={styles.screen} {...getTestIdProps(testId)}>
      <OnboardingHeaderTypography
        variant="big"
        from={from}
        to={to}
        heading={formatMessage(messages.emptyText)}
        comment={formatMessage(messages.commentText)}
      />
      <OnboardingCreateEventButton viewDate={viewDate} onCreateEvent={onCreateEvent} />
      <CreateEventSuggestionList
        createEventActions={CREATE_EVENT_SUGGESTIONS}
        selectedDate={viewDate}
        onCreateEvent={onCreateEvent}
        source={EMPTY_AGENDA_SOURCE}
      />
    </div>
  );
}
