/*
 * Draws an svg whose `use` element points at `#iconId`, so the picture shows only while an element
 * with that id stands in the page. The first child decides where all the children go. A marked
 * component puts them beside `use`, anything else puts them inside it.
 */
import {
  Children,
  type CSSProperties,
  isValidElement,
  type ReactNode,
  type Ref,
  type SVGAttributes,
} from 'react';
import { classNames } from '../element/class-names';
import './sprite-icon.css';

export interface SpriteIconProps extends Omit<SVGAttributes<SVGSVGElement>, 'width' | 'height'> {
  width?: number;
  height?: number;
  iconId: string;
  title?: string;
  getRootRef?: Ref<SVGSVGElement>;
}

/** Marks the components that draw icons: a child of that kind replaces the drawing, any other goes into it. */
const ICON_MARK = 'mountIcon';

export function SpriteIcon({
  width = 0,
  height = 0,
  viewBox,
  display = 'block',
  iconId,
  className,
  fill,
  getRootRef,
  style,
  title,
  children,
  'aria-hidden': ariaHidden = true,
  ...rest
}: SpriteIconProps) {
  const hasIconInside = startsWithIcon(children);
  // `fill` becomes the `color` of `use`, where `currentColor` picks it up: `red` paints red, no
  // fill leaves the inherited text colour.
  const colour: CSSProperties | undefined = fill ? { color: fill } : undefined;
  return (
    // biome-ignore lint/a11y/noSvgWithoutTitle: hidden from screen readers unless the caller names it.
    <svg
      {...rest}
      ref={getRootRef}
      aria-hidden={ariaHidden}
      display={display}
      viewBox={viewBox}
      width={width}
      height={height}
      style={{ width, height, ...style }}
      className={classNames(
        'kestoIcon',
        `kestoIcon--${Math.max(width, height)}`,
        `kestoIcon--w-${width}`,
        `kestoIcon--h-${height}`,
        `kestoIcon--${iconId}`,
        className,
      )}
    >
      {title && <title>{title}</title>}
      {hasIconInside && children}
      <use xlinkHref={`#${iconId}`} fill="currentColor" style={colour}>
        {!hasIconInside && children}
      </use>
    </svg>
  );
}

function startsWithIcon(children: ReactNode): boolean {
  // `toArray` drops null and booleans, so a skipped child ahead of an icon does not hide it.
  const [first] = Children.toArray(children);
  // The `function` test has to come before `in`, which throws on a string such as `'path'`, the
  // type of a plain element.
  return isValidElement(first) && typeof first.type === 'function' && ICON_MARK in first.type;
}
