import { type TouchEvent, useEffect, useState } from 'react';
import { superappConfig, ThemeAppearance } from '@/config';
import { formatDayMonth } from '@/config/date-texts';
import { getToday } from '@/config/user-time';
import type { CalendarDate } from '@/foundation/dates';
import { formatMessage, NBSP } from '@/foundation/messages';
import { Button, classNames, Headline, scrollWithFinger } from '@/kit';
import { Icon24ArrowLeft, Icon24ArrowRight } from '@/kit/icons';
import { getVexor } from '@/telemetry/radar';
import { getScrollElement } from '@/ui/screen';
import { getTestIdProps } from '@/ui/test-attributes';
import { useAppearance } from '@/ui/theme';
import { messages } from '../messages';
import styles from './current-time-toast.module.css';
import { swipeBelowToast } from './swipe-below-toast';
import { watchScrollDirection } from './watch-scroll-direction';

interface CurrentTimeToastProps {
  onClick: () => void;
  viewMode: string;
  viewDate: CalendarDate;
  /** Today lies before the shown date. */
  showArrowToLeft?: boolean;
  scrollElementSelector?: string;
}

/** The floating way back to today. It gets out of the way while the user scrolls down. */
export function CurrentTimeToast({
  onClick,
  viewMode,
  viewDate,
  showArrowToLeft = false,
  scrollElementSelector,
}: CurrentTimeToastProps) {
  const [isHidden, setIsHidden] = useState(false);
  const isDark = useAppearance() === ThemeAppearance.dark;

  useEffect(() => getVexor().send(`crnt-tm-p_shown__${viewMode}`), [viewMode]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another view or date may bring another container.
  useEffect(() => {
    let stop: (() => void) | undefined;
    // It measures the container: before the frame that would lay the new date out in the task that drew it.
    const frame = requestAnimationFrame(() => {
      stop = watchScrollDirection(scrollElementSelector, setIsHidden);
    });
    return () => {
      cancelAnimationFrame(frame);
      stop?.();
      // The next date may have nothing to scroll up.
      setIsHidden(false);
    };
  }, [scrollElementSelector, viewMode, viewDate]);

  function moveBelow(start: TouchEvent): void {
    swipeBelowToast(start);
    const scroller = getScrollElement(scrollElementSelector);
    if (scroller) scrollWithFinger(start, scroller);
  }

  return (
    <div
      onTouchStart={moveBelow}
      className={classNames(
        styles.toast,
        isDark && styles.dark,
        isHidden && styles.hidden,
        superappConfig.IS_TABLET && styles.tablet,
      )}
    >
      <Button
        mode="tertiary"
        size="l"
        hasHover={false}
        before={showArrowToLeft && <Icon24ArrowLeft width={20} height={20} />}
        after={!showArrowToLeft && <Icon24ArrowRight width={20} height={20} />}
        onClick={onClick}
        data-test-icon={showArrowToLeft ? 'before' : 'after'}
        {...getTestIdProps('crnt-tm-p')}
      >
        <Headline level="1" weight="1" className={styles.text}>
          {formatMessage(messages.today, { date: formatDayMonth(getToday()).replace(' ', NBSP) })}
        </Headline>
      </Button>
    </div>
  );
}
