import { type ReactNode, type TouchEvent, useEffect, useLayoutEffect, useState } from 'react';
import { superappConfig, ThemeAppearance } from '@/config';
import type { CalendarDate } from '@/foundation/dates';
import { classNames, scrollWithFinger } from '@/kit';
import { getScrollElement } from '@/ui/screen';
import { useAppearance } from '@/ui/theme';
import styles from './floating-line.module.css';
import { swipeBelowToast } from './swipe-below-toast';
import { watchScrollDirection } from './watch-scroll-direction';

const LOWER_ROOM = '--lower-line-room';

interface FloatingLineProps {
  /** Names what is looked at. */
  view: CalendarDate | string;
  scrollElementSelector?: string | undefined;
  /** The other one takes the lowest place while it is there. */
  isUpper?: boolean;
  role?: 'alert' | 'progressbar';
  'aria-label'?: string;
  className?: string;
  children: ReactNode;
}

/**
 * One or two of these float over the foot of a view. They get out of the way while the user scrolls down, and a finger on
 * them moves the view below.
 */
export function FloatingLine({
  view,
  scrollElementSelector,
  isUpper = false,
  className,
  children,
  ...aria
}: FloatingLineProps) {
  const [isHidden, setIsHidden] = useState(false);
  const isDark = useAppearance() === ThemeAppearance.dark;

  useLayoutEffect(() => {
    if (isUpper) return undefined;
    document.body.style.setProperty(LOWER_ROOM, 'calc(var(--kesto--size_touch) + var(--kesto--x2))');
    return () => void document.body.style.removeProperty(LOWER_ROOM);
  }, [isUpper]);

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
  }, [scrollElementSelector, view]);

  function moveBelow(start: TouchEvent): void {
    swipeBelowToast(start);
    const scroller = getScrollElement(scrollElementSelector);
    if (scroller) scrollWithFinger(start, scroller);
  }

  return (
    <div
      {...aria}
      onTouchStart={moveBelow}
      className={classNames(
        styles.line,
        isUpper && styles.upper,
        isDark && styles.dark,
        isHidden && styles.hidden,
        superappConfig.IS_TABLET && styles.tablet,
        className,
      )}
    >
      {children}
    </div>
  );
}
