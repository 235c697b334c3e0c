import { useEffect } from 'react';
import { useResizeObserver } from '@/ui/screen';

const PROPERTY = '--unaccepted-calendars-touch-tooltip-max-width';
/** Less than this, and the rows are not displayed. */
const MIN_WIDTH_PX = 50;

/** The owner's tooltip floats free of the rows, and must not be wider than they are. */
export function useTooltipMaxWidth(rows: HTMLElement | null): void {
  useResizeObserver([rows], () => {
    const width = rows?.offsetWidth ?? 0;
    if (width >= MIN_WIDTH_PX) document.documentElement.style.setProperty(PROPERTY, `${width}px`);
  });
  useEffect(() => () => void document.documentElement.style.removeProperty(PROPERTY), []);
}
