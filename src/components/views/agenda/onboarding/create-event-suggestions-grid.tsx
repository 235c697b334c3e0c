/*
 * Shows event templates as a grid of colored tiles. The grid reads the appearance once and reports
 * that suggestions are shown; a tile picks its colors for that appearance, and a tap starts an
 * event from its template. The selected day, create callback and source travel together from the
 * grid to that call.
 */
import type { ThemeAppearance } from '@/config';
import { Headline, Tappable } from '@/kit';
import { useAppearance } from '@/ui/theme';
import { useSuggestionShownTracking, useSuggestionsShownStat } from '../suggestions/shown-statistics';
import { startEventFromTemplate } from '../suggestions/start-event';
import type { SuggestionPlace } from '../suggestions/suggestion';
import type { ActionIcon, GridAction } from './grid-actions';
import styles from './onboarding.module.css';

interface GridProps extends SuggestionPlace {
  createEventSuggestionActions: readonly GridAction[];
}

export function CreateEventSuggestionsGrid({ createEventSuggestionActions, ...place }: GridProps) {
  const theme = useAppearance();
  useSuggestionsShownStat(place.source);
  return (
    <div className={styles.grid}>
      {createEventSuggestionActions.map((action) => (
        <EventSuggestionActionItem key={action.id} {...action} {...place} theme={theme} />
      ))}
    </div>
  );
}

/**
 * Taking out the theme and the place leaves the template itself in `action`, which is what the
 * click passes on.
 */
function EventSuggestionActionItem({
  theme,
  selectedDate,
  onCreateEvent,
  source,
  ...action
}: GridAction & SuggestionPlace & { theme: ThemeAppearance }) {
  return (
    <EventSuggestionAction
      id={action.id}
      buttonText={action.buttonText}
      backgroundColor={action.backgroundColor[theme]}
      icon={action.icon[theme]}
      onClick={() => startEventFromTemplate(action, { selectedDate, onCreateEvent, source })}
    />
  );
}

interface EventSuggestionActionProps {
  id: string;
  buttonText: string;
  backgroundColor: string;
  /**
   * Without an icon the tile shows its text alone.
   */
  icon?: ActionIcon;
  onClick: () => void;
}

function EventSuggestionAction({
  id,
  buttonText,
  backgroundColor,
  icon,
  onClick,
}: EventSuggestionActionProps) {
  // A hook cannot be called inside the grid's `map`, so each tile is a component with its own
  // tracking. The ref must reach the root element, hence `getRootRef`.
  const { ref } = useSuggestionShownTracking(id);
  return (
    <Tappable
      Component="button"
      getRootRef={ref}
      className={styles.action}
      style={{ backgroundColor }}
      onClick={onClick}
    >
      {icon && (
        <span className={styles.actionIcon} style={{ backgroundColor: icon.background, color: icon.fill }}>
          <icon.src width={20} height={20} />
        </span>
      )}
      <Headline level="2" weight="2">
        {buttonText}
      </Headline>
    </Tappable>
  );
}
