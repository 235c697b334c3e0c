/*
 * Draws a card for each template it is given, in the given order. The day, callback and source
 * pass unchanged to the cards, and the theme is read once for them all.
 */
import { classNames } from '@/kit';
import { useAppearance } from '@/ui/theme';
import { ActionSuggestionItem } from './action-suggestion';
import type { CreateEventSuggestion, SuggestionPlace } from './suggestion';
import styles from './suggestions.module.css';

interface CreateEventSuggestionListProps extends SuggestionPlace {
  /**
   * Ids must differ, since they are the React keys.
   */
  createEventActions: readonly CreateEventSuggestion[];
  className?: string;
}

export function CreateEventSuggestionList({
  createEventActions,
  className,
  ...place
}: CreateEventSuggestionListProps) {
  const theme = useAppearance();
  return (
    <div className={classNames(styles.list, className)}>
      {createEventActions.map((template) => (
        <ActionSuggestionItem key={template.id} {...template} {...place} theme={theme} />
      ))}
    </div>
  );
}
