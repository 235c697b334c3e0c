/*
 * Shows today's date on a floating button, with an arrow on the side where today lies, and leaves
 * the click to its owner. FloatingLine places the button and hides it during a scroll down.
 */
import { useEffect } from 'react';
import { formatDayMonth } from '@/config/date-texts';
import { getToday } from '@/config/user-time';
import type { CalendarDate } from '@/foundation/dates';
import { formatMessage, NBSP } from '@/foundation/messages';
import { Button, getFloatingLetters, Headline } from '@/kit';
import { Icon24ArrowLeft, Icon24ArrowRight } from '@/kit/icons';
import { getVexor } from '@/telemetry/radar';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import { FloatingLine } from './floating-line';

interface CurrentTimeToastProps {
  onClick: () => void;
  viewMode: string;
  /**
   * Together with viewMode it names the view for FloatingLine. When either changes, the line comes
   * back into sight and watches the scroll container afresh.
   */
  viewDate: CalendarDate;
  /** Today lies before the shown date. */
  showArrowToLeft?: boolean;
  /**
   * Finds the container whose scrolling hides the button, and which a finger on the button moves.
   */
  scrollElementSelector?: string;
}

/** The floating way back to today. */
export function CurrentTimeToast({
  onClick,
  viewMode,
  viewDate,
  showArrowToLeft = false,
  scrollElementSelector,
}: CurrentTimeToastProps) {
  // Counted on mount and on a change of mode; another date in the same mode is not a new showing.
  useEffect(() => getVexor().send(`crnt-tm-p_shown__${viewMode}`), [viewMode]);

  return (
    <FloatingLine view={`${viewMode} ${viewDate}`} scrollElementSelector={scrollElementSelector}>
      <Button
        mode="tertiary"
        size="m"
        hasHover={false}
        before={showArrowToLeft && <Icon24ArrowLeft width={20} height={20} />}
        after={!showArrowToLeft && <Icon24ArrowRight width={20} height={20} />}
        onClick={onClick}
        data-test-icon={showArrowToLeft ? 'before' : 'after'}
        {...getTestIdProps('crnt-tm-p')}
      >
        <Headline level="1" weight="1">
          <span style={getFloatingLetters()}>
            {formatMessage(messages.today, { date: formatDayMonth(getToday()).replace(' ', NBSP) })}
          </span>
        </Headline>
      </Button>
    </FloatingLine>
  );
}
