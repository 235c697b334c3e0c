/*
 * Draws the arrow of a floating element and sets it at the edge that faces the reference.
 * Placement, coordinates and offset become an inline position and a modifier class for the
 * wrapping element, while the icon inside takes a class and style of its own.
 */
import type { ComponentType, CSSProperties } from 'react';
import { classNames } from '../element/class-names';
import { KitElement, type KitElementProps } from '../element/kit-element';
import type { SidedPlacement } from './placement';
import './floating-arrow.css';

export interface ArrowIconProps {
  className?: string;
  style?: CSSProperties;
}

export function FloatingArrowIcon({ className, style }: ArrowIconProps) {
  return (
    <svg aria-hidden="true" width="20" height="9" viewBox="0 0 20 9" className={className} style={style}>
      <path fill="currentColor" d="M10 0c3 0 6 8 10 8v1H0V8c3.975 0 7-8 10-8Z" />
    </svg>
  );
}

export interface FloatingArrowProps extends KitElementProps {
  /** Where the floating element stands: the arrow points back from there. */
  placement?: SidedPlacement;
  coords?: { x?: number; y?: number };
  offset?: number;
  isStaticOffset?: boolean;
  Icon?: ComponentType<ArrowIconProps>;
  iconClassName?: string;
  iconStyle?: CSSProperties;
}

export function FloatingArrow({
  placement = 'bottom',
  coords = { x: 0, y: 0 },
  offset = 0,
  isStaticOffset = false,
  Icon = FloatingArrowIcon,
  iconClassName,
  iconStyle,
  style,
  ...rest
}: FloatingArrowProps) {
  const [position, modifier] = getArrowPosition(placement, coords, offset, isStaticOffset);
  return (
    <KitElement
      {...rest}
      style={{ ...position, ...style }}
      baseClassName={classNames(
        'kestoFloatingArrow',
        modifier && `kestoFloatingArrow--placement-${modifier}`,
      )}
    >
      <Icon className={classNames('kestoFloatingArrow__in', iconClassName)} style={iconStyle} />
    </KitElement>
  );
}

function getArrowPosition(
  placement: SidedPlacement,
  coords: { x?: number; y?: number },
  offset: number,
  isStatic: boolean,
): [CSSProperties, 'bottom' | 'left' | 'right' | undefined] {
  // A static offset counts from the end the placement names: with 12, `bottom-end` gives `right:
  // 12` and `bottom-start` gives `left: 12`.
  const isFromEnd = isStatic && placement.endsWith('end');
  // Otherwise the offset is added to the computed coordinate: x 30 and offset 4 give `left: 34`. A
  // missing coordinate counts as 0.
  const along = (coordinate = 0) => (isStatic ? offset : coordinate + offset);
  const horizontal = { [isFromEnd ? 'right' : 'left']: along(coords.x) };
  const vertical = { [isFromEnd ? 'bottom' : 'top']: along(coords.y) };

  // The arrow takes the side opposite to the placement: a box above its reference has the arrow at
  // its lower edge.
  if (placement.startsWith('top')) return [{ top: '100%', ...horizontal }, 'bottom'];
  if (placement.startsWith('right')) return [{ left: 0, ...vertical }, 'left'];
  // The default icon already points up, as it must below the reference, so no modifier is needed.
  if (placement.startsWith('bottom')) return [{ bottom: '100%', ...horizontal }, undefined];
  return [{ right: 0, ...vertical }, 'right'];
}
