/*
 * Draws the bubble of a tooltip: an optional arrow, then a content box with an optional header and
 * text. It holds no state and knows nothing of opening or position; its owner passes these in as
 * arrowProps, style and the other element props.
 */
import type { ComponentType, ReactNode } from 'react';
import { classNames } from '../element/class-names';
import { isRenderable } from '../element/is-renderable';
import { KitElement, type KitElementProps } from '../element/kit-element';
import {
  type ArrowIconProps,
  FloatingArrow,
  FloatingArrowIcon,
  type FloatingArrowProps,
} from '../floating/floating-arrow';
import { Subhead } from '../typography/typography';
import './tooltip.css';

export interface TooltipBaseProps extends KitElementProps {
  /**
   * "neutral" adds no class of its own, so it is the look of the bare base class.
   */
  appearance?: 'accent' | 'neutral' | 'white' | 'black' | 'inversion';
  header?: ReactNode;
  text?: ReactNode;
  /** In pixels; null for no limit. */
  maxWidth?: number | null;
  /**
   * Without it no arrow is drawn.
   */
  arrowProps?: FloatingArrowProps;
  ArrowIcon?: ComponentType<ArrowIconProps>;
}

/**
 * An omitted maxWidth becomes 220, while null sets no style at all. The role stands before the
 * rest, so a caller can replace it; the base class and the content stand after it and cannot be
 * replaced that way. ArrowIcon likewise wins over an Icon inside arrowProps.
 */
export function TooltipBase({
  appearance = 'accent',
  header,
  text,
  maxWidth = 220,
  arrowProps,
  ArrowIcon = FloatingArrowIcon,
  ...rest
}: TooltipBaseProps) {
  return (
    <KitElement
      role="tooltip"
      {...rest}
      baseClassName={classNames(
        'kestoTooltipBase',
        appearance !== 'neutral' && `kestoTooltipBase--appearance-${appearance}`,
      )}
    >
      {arrowProps && (
        <FloatingArrow
          {...arrowProps}
          iconClassName={classNames('kestoTooltipBase__arrow', arrowProps.iconClassName)}
          Icon={ArrowIcon}
        />
      )}
      <div className="kestoTooltipBase__content" style={maxWidth === null ? undefined : { maxWidth }}>
        {isRenderable(header) && <Subhead weight="2">{header}</Subhead>}
        {isRenderable(text) && <Subhead>{text}</Subhead>}
      </div>
    </KitElement>
  );
}
