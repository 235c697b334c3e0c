/*
 * Shows an empty week as a header above a grid of suggested events. The two exported screens
 * differ only in the set of actions they hand to the shared GridOnboarding. The week's interval
 * serves the header, while suggestions work from viewDate. The sets are module constants, so the
 * grid gets the same array on each render.
 */
import { formatMessage } from '@/foundation/messages';
import { messages } from '../messages';
import { CreateEventSuggestionsGrid } from './create-event-suggestions-grid';
import { type GridAction, NEUTRAL_GRID_ACTIONS, TINTED_GRID_ACTIONS } from './grid-actions';
import styles from './onboarding.module.css';
import { OnboardingHeader } from './onboarding-header';
import { EMPTY_AGENDA_SOURCE, type OnboardingProps } from './onboarding-props';

export function NeutralGridOnboarding(props: OnboardingProps) {
  return <GridOnboarding {...props} actions={NEUTRAL_GRID_ACTIONS} />;
}

export function TintedGridOnboarding(props: OnboardingProps) {
  return <GridOnboarding {...props} actions={TINTED_GRID_ACTIONS} />;
}

function GridOnboarding({
  from,
  to,
  viewDate,
  onCreateEvent,
  actions,
}: OnboardingProps & { actions: readonly GridAction[] }) {
  return (
    <div className={styles.screen}>
      <OnboardingHeader from={from} to={to} heading={formatMessage(messages.emptyTextVariant)} />
      <CreateEventSuggestionsGrid
        createEventSuggestionActions={actions}
        selectedDate={viewDate}
        onCreateEvent={onCreateEvent}
        source={EMPTY_AGENDA_SOURCE}
      />
    </div>
  );
}
