/*
 * Draws the two controls at the end of a select's field: a chevron that follows the state of the
 * list, and a button that clears the value. The button lets neither its clicks nor its key presses
 * travel further up.
 */
import type { MouseEventHandler } from 'react';
import { AdaptiveSizeIcon } from '../adaptivity/adaptive-size-icon';
import { IconButton } from '../button/icon-button';
import { classNames } from '../element/class-names';
import {
  Icon16Cancel,
  Icon20ChevronUp,
  Icon20Dropdown,
  Icon24ChevronDown,
  Icon24ChevronUp,
} from '../icons/icons.generated';
import { stopEventPropagation } from '../tappable/event-handlers';

export interface SelectChevronIconProps {
  /** Points up while the list is open. */
  opened?: boolean;
  className?: string;
}

/**
 * Each direction comes as a pair of icons, and AdaptiveSizeIcon picks the compact or the regular
 * one.
 */
export function SelectChevronIcon({ opened = false, className }: SelectChevronIconProps) {
  return (
    <span className={classNames('kestoSelectChevron', className)}>
      {opened ? (
        <AdaptiveSizeIcon IconCompact={Icon20ChevronUp} IconRegular={Icon24ChevronUp} />
      ) : (
        <AdaptiveSizeIcon IconCompact={Icon20Dropdown} IconRegular={Icon24ChevronDown} />
      )}
    </span>
  );
}

export interface SelectClearButtonProps {
  /**
   * Called after the event has been stopped and its default action prevented.
   */
  onClick: MouseEventHandler<HTMLElement>;
  className?: string;
  disabled?: boolean;
  'data-testid'?: string;
}

export function SelectClearButton({ onClick, ...rest }: SelectClearButtonProps) {
  return (
    <IconButton
      {...rest}
      type="button"
      label="Очистить поле"
      hoverMode="opacity"
      activeMode="opacity"
      onKeyDown={stopEventPropagation}
      onClick={(event) => {
        // The frame of the select takes a click that reaches it for one on the field, and would
        // open the list.
        event.stopPropagation();
        event.preventDefault();
        onClick(event);
      }}
    >
      <Icon16Cancel />
    </IconButton>
  );
}
