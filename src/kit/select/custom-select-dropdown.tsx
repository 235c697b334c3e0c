/*
 * Draws the popup of a select: a Popper around a scroll view that holds either a spinner or the
 * given children. The side that the popper settles on comes back through onPlacementChange, is
 * kept in state here and handed on to the caller, and picks the class for a popup that touches its
 * field. Unless noMaxHeight is set, a positioning step also writes the free height into a CSS
 * property of the floating element.
 */
import { type HTMLAttributes, type Ref, useEffect, useState } from 'react';
import { classNames } from '../element/class-names';
import { defineStep } from '../floating/load-positioning';
import type { SidedPlacement } from '../floating/placement';
import { Popper, type PopperProps } from '../floating/popper';
import { KEEP_ON_SCREEN } from '../floating/use-floating-middlewares';
import { CustomScrollView } from '../form/custom-scroll-view';
import { Spinner } from '../icons/spinner';
import './custom-select-dropdown.css';

export interface CustomSelectDropdownProps extends PopperProps {
  scrollBoxRef?: Ref<HTMLElement>;
  scrollBoxProps?: HTMLAttributes<HTMLElement>;
  /**
   * Puts a spinner in place of the children, which are not rendered meanwhile.
   */
  fetching?: boolean;
  offsetDistance?: number;
  /** The width of the content in place of the field's. */
  autoWidth?: boolean;
  forcePortal?: boolean;
  autoHideScrollbar?: boolean;
  autoHideScrollbarDelay?: number;
  /**
   * Drops both the step that measures the room and the class for a limited height.
   */
  noMaxHeight?: boolean;
}

/** A list of limited height is cut to the room on its side, of which a keyboard leaves little. */
const FIT_INTO_ROOM = [
  /*#__PURE__*/ defineStep('size', ({ size }) =>
    size({
      padding: 8,
      // The number goes straight onto the element, so a new measurement needs no render. With 300
      // pixels left the property reads 300px.
      apply: ({ availableHeight, elements }) =>
        elements.floating.style.setProperty('--kesto--select_dropdown_room', `${availableHeight}px`),
    }),
  ),
];

export function CustomSelectDropdown({
  children,
  scrollBoxRef,
  scrollBoxProps,
  placement = 'bottom',
  fetching = false,
  onPlacementChange,
  offsetDistance = 0,
  autoWidth = false,
  forcePortal = true,
  autoHideScrollbar,
  autoHideScrollbarDelay,
  noMaxHeight = false,
  className,
  ...rest
}: CustomSelectDropdownProps) {
  // The wanted side is the first guess, until the popper reports the real one. Both 'top' and
  // 'top-start' count as top; everything else counts as bottom.
  const [isOnTop, setIsOnTop] = useState(placement.startsWith('top'));
  useEffect(() => setIsOnTop(placement.startsWith('top')), [placement]);
  const onChange = (resolved: SidedPlacement) => {
    setIsOnTop(resolved.startsWith('top'));
    onPlacementChange?.(resolved);
  };

  // The spread of rest follows customMiddlewares, so a caller's own steps replace the ones picked
  // here. The props after the spread cannot be replaced that way.
  return (
    <Popper
      customMiddlewares={noMaxHeight ? KEEP_ON_SCREEN : FIT_INTO_ROOM}
      {...rest}
      placement={placement}
      onPlacementChange={onChange}
      offsetByMainAxis={offsetDistance}
      sameWidth={!autoWidth}
      usePortal={forcePortal}
      autoUpdateOnTargetResize
      className={classNames(
        'kestoCustomSelectDropdown',
        'kestoInternalCustomSelectDropdown',
        offsetDistance === 0 && `kestoCustomSelectDropdown--${isOnTop ? 'top' : 'bottom'}`,
        autoWidth && 'kestoCustomSelectDropdown--wide kestoInternalCustomSelectDropdown--wide',
        className,
      )}
    >
      <CustomScrollView
        boxRef={scrollBoxRef}
        boxProps={scrollBoxProps}
        className={classNames(
          'kestoCustomSelectDropdown__in',
          !noMaxHeight && 'kestoCustomSelectDropdown__in--withMaxHeight',
        )}
        autoHideScrollbar={autoHideScrollbar}
        autoHideScrollbarDelay={autoHideScrollbarDelay}
      >
        {fetching ? (
          <div className="kestoCustomSelectDropdown__fetching">
            <Spinner size="small" />
          </div>
        ) : (
          children
        )}
      </CustomScrollView>
    </Popper>
  );
}
