/*
 * Holds the open state of a toolbar popover and draws the popover around its button.
 * `usePopoverShown` creates the state, and the component receives it as props, so whoever calls
 * the hook can open or close the popover from elsewhere.
 */
import { type ReactNode, useId, useState } from 'react';
import { Popover } from '@/kit';
import { useBackToClose } from '@/ui/native';
import styles from './toolbar.module.css';

export function usePopoverShown(initial = false) {
  const [shown, setShown] = useState(initial);
  return {
    shown,
    setShown,
    open: () => setShown(true),
    close: () => setShown(false),
    // Flips the value seen by the render that made this function: with `shown` false, two calls
    // from that same render both set true.
    toggle: () => setShown(!shown),
  };
}

export type PopoverShown = ReturnType<typeof usePopoverShown>;

interface ToolbarPopoverProps extends Pick<PopoverShown, 'shown' | 'setShown'> {
  /**
   * Without a button the anchor element is still rendered, so the popover keeps something to stand
   * against.
   */
  button?: ReactNode;
  content: ReactNode;
  /** Names the popover. */
  tooltip: string;
  anchorClassName?: string;
}

/** Its button opens and closes it; by itself it only closes. */
export function LettrixEditorToolbarPopover({
  button,
  content,
  shown,
  setShown,
  tooltip,
  anchorClassName,
}: ToolbarPopoverProps) {
  const id = useId();
  useBackToClose(shown, () => setShown(false));
  return (
    <Popover
      role="dialog"
      aria-label={tooltip}
      aria-describedby={id}
      trigger="manual"
      placement="top"
      offsetByMainAxis={16}
      usePortal={false}
      noStyling
      restoreFocus={false}
      className={styles.popover}
      shown={shown}
      onShownChange={(isShown) => !isShown && setShown(false)}
      content={content}
    >
      <div id={id} className={anchorClassName}>
        {button}
      </div>
    </Popover>
  );
}
