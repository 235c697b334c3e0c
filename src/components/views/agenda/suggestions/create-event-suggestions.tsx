/*
 * Shows a horizontally scrolled row: a card for a blank event, the first few templates, and a card
 * that leads to the full list. The heading has a link to the same list. The selected day, the
 * callback and the statistics source travel together as one place object to the cards and to the
 * click handlers. Statistics are sent for the row as a whole, for a card first seen, and for
 * clicks.
 */
import type { ReactNode } from 'react';
import { CustomScrollbar } from '@/components/controls';
import { IS_IFRAME_IN_SILVANO } from '@/config/constants';
import type { CalendarDate } from '@/foundation/dates';
import { listen } from '@/foundation/functions';
import { formatMessage } from '@/foundation/messages';
import { Icon24Add, Icon24ArrowRight } from '@/kit/icons';
import { getVexor } from '@/telemetry/radar';
import { stopPropagationHandler } from '@/ui/screen';
import { getTestIdProps } from '@/ui/test-attributes';
import { useAppearance } from '@/ui/theme';
import { AgendaBlock, AgendaBlockLink } from '../list/agenda-block';
import { ActionSuggestion, ActionSuggestionItem } from './action-suggestion';
import { messages } from './messages';
import { useSuggestionsShownStat } from './shown-statistics';
import { startBlankEvent } from './start-event';
import type { SuggestionPlace } from './suggestion';
import styles from './suggestions.module.css';
import { SUGGESTION_DARK_BACKGROUND } from './template-parts';
import { CREATE_EVENT_SUGGESTIONS } from './templates';
import { VisibilityObserver } from './visibility-observer';

/**
 * The cut is taken from the front of CREATE_EVENT_SUGGESTIONS, so the order there decides what
 * appears here: birthday, call and tomorrow.
 */
const SHOWN_TEMPLATES = 3;
const CREATE_BACKGROUND = { light: '#9EDBFF33', dark: SUGGESTION_DARK_BACKGROUND };
const MORE_BACKGROUND = { light: '#F3F3F5', dark: SUGGESTION_DARK_BACKGROUND };

interface CreateEventSuggestionsProps extends SuggestionPlace {
  /**
   * If it is left out, the link and the last card still send their statistic and then do nothing.
   */
  onShowAll?: (day: CalendarDate) => void;
}

/** A row of cards between the days of a week with few events. */
export function CreateEventSuggestions({ onShowAll, ...place }: CreateEventSuggestionsProps) {
  const theme = useAppearance();
  useSuggestionsShownStat(place.source);

  const send = (name: string) => getVexor().send(name, { i: place.source });
  // Returns a handler, so that the link and the last card share one action but report different
  // names.
  const showAll = (statistic: string) => () => {
    send(statistic);
    onShowAll?.(place.selectedDate);
  };
  // The statistic doubles as the React key, so two cards in the row must not share one. The
  // observer sends it on the first sighting and not again until the card is mounted anew.
  const watch = (statistic: string, className: string | undefined, card: ReactNode) => (
    <VisibilityObserver
      key={statistic}
      className={className}
      threshold={0.1}
      onVisibleOnce={() => send(statistic)}
    >
      {card}
    </VisibilityObserver>
  );

  return (
    <AgendaBlock
      hasReducedOffset
      heading={formatMessage(messages.stripTitle)}
      link={
        <AgendaBlockLink
          text={formatMessage(messages.allTemplates)}
          testId="all-suggestion-button"
          onClick={showAll('onbrd_templates_btn_clk')}
        />
      }
    >
      <CustomScrollbar className={styles.scroller} noScrollY noScrollbar={!IS_IFRAME_IN_SILVANO}>
        {/* A finger that scrolls the cards must not swipe the week. */}
        <div ref={keepTouchesInside} className={styles.row} {...getTestIdProps('suggestion-list')}>
          {watch(
            'onbrd_create_btn_vsbl',
            styles.narrowCard,
            <ActionSuggestion
              id="createEvent"
              title={formatMessage(messages.create)}
              description={formatMessage(messages.newEvent)}
              icon={<Icon24Add />}
              backgroundColor={CREATE_BACKGROUND[theme]}
              testId="suggestion-create"
              onClick={() => startBlankEvent(place)}
            />,
          )}
          {CREATE_EVENT_SUGGESTIONS.slice(0, SHOWN_TEMPLATES).map((template) =>
            watch(
              `onbrd_sgst_vsbl_${template.id}`,
              styles.card,
              <ActionSuggestionItem {...template} {...place} theme={theme} />,
            ),
          )}
          {watch(
            'onbrd_more_btn_vsbl',
            styles.narrowCard,
            <ActionSuggestion
              id="moreSuggestions"
              title={
                <>
                  {formatMessage(messages.more)}
                  <Icon24ArrowRight width={20} height={20} />
                </>
              }
              backgroundColor={MORE_BACKGROUND[theme]}
              testId="more-suggestions"
              onClick={showAll('onbrd_more_btn_clk')}
            />,
          )}
        </div>
      </CustomScrollbar>
    </AgendaBlock>
  );
}

/**
 * Kept outside the component so that it stays the same function between renders; React would
 * otherwise detach and attach the ref on each render, and listen would run again. The component
 * may use it although it is defined below, because rendering happens after the module has loaded.
 * Passive tells the browser that the handler won't cancel the touch, so scrolling need not wait
 * for it.
 */
const keepTouchesInside = (row: HTMLElement | null) =>
  listen(row, 'touchstart', stopPropagationHandler, { passive: true });
