/*
 * Draws a suggestion card in two layers. ActionSuggestion knows nothing of events: it takes texts,
 * colours and a click handler, and has its visibility tracked under its id. ActionSuggestionItem
 * wraps it for an event template, working out those values from the selected day and the theme. A
 * click there goes to startEventFromTemplate, which sends the statistics and then calls the
 * screen's onCreateEvent.
 */
import type { ReactNode } from 'react';
import type { ThemeAppearance } from '@/config';
import { capitalize } from '@/foundation/text';
import { classNames, Footnote, Tappable, Title } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './action-suggestion.module.css';
import { useSuggestionShownTracking } from './shown-statistics';
import { startEventFromTemplate } from './start-event';
import type { CreateEventSuggestion, SuggestionPlace } from './suggestion';

interface ActionSuggestionProps {
  id: string;
  title: ReactNode;
  description?: string;
  /**
   * Without it the card gets the centered style and no button label.
   */
  buttonText?: string;
  backgroundColor: string;
  backgroundImage?: string;
  icon?: ReactNode;
  className?: string;
  testId?: string;
  onClick: () => void;
}

/** The whole card is the button. */
export function ActionSuggestion({
  id,
  title,
  description,
  buttonText,
  backgroundColor,
  backgroundImage,
  icon,
  className,
  testId,
  onClick,
}: ActionSuggestionProps) {
  // The ref must reach the root element, because the tracking observes whatever element it finds
  // there after mounting.
  const { ref } = useSuggestionShownTracking(id);
  return (
    <Tappable
      Component="button"
      getRootRef={ref}
      className={classNames(styles.card, !buttonText && styles.centered, className)}
      style={{ backgroundColor, backgroundImage: backgroundImage && `url("${backgroundImage}")` }}
      onClick={onClick}
      {...getTestIdProps(testId)}
    >
      {icon && <span className={styles.icon}>{icon}</span>}
      <Title level="3" weight="1" className={styles.title}>
        {title}
      </Title>
      {description && <Footnote className={styles.description}>{capitalize(description)}</Footnote>}
      {buttonText && <span className={styles.button}>{buttonText}</span>}
    </Tappable>
  );
}

interface ActionSuggestionItemProps extends CreateEventSuggestion, SuggestionPlace {
  theme: ThemeAppearance;
}

export function ActionSuggestionItem({
  theme,
  selectedDate,
  onCreateEvent,
  source,
  ...template
}: ActionSuggestionItemProps) {
  // The description and the click both call getSuggestedDate with the selected day, so the card
  // names the start that the form will open with. The template left over after the destructuring
  // still carries its id, which names the card in statistics.
  return (
    <ActionSuggestion
      id={template.id}
      title={template.title}
      description={template.getDescription(template.getSuggestedDate(selectedDate))}
      buttonText={template.buttonText}
      backgroundColor={template.backgroundColor[theme]}
      backgroundImage={template.backgroundImage?.[theme]}
      testId={`suggestion-${template.title}`}
      onClick={() => startEventFromTemplate(template, { selectedDate, onCreateEvent, source })}
    />
  );
}
