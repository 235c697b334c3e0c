/*
 * Draws a span that takes its measures from inline styles and hands its colours and the pace of
 * its animation to the stylesheet as custom properties. A class switches the animation off.
 */
import type { CSSProperties } from 'react';
import { classNames } from '../element/class-names';
import { KitElement, type KitElementProps } from '../element/kit-element';
import './skeleton.css';

/**
 * The element's own width and height are taken out so that they can be declared anew as CSS
 * values.
 */
export interface SkeletonProps extends Omit<KitElementProps, 'width' | 'height'> {
  width?: CSSProperties['width'];
  height?: CSSProperties['height'];
  inlineSize?: CSSProperties['inlineSize'];
  blockSize?: CSSProperties['blockSize'];
  maxWidth?: CSSProperties['maxWidth'];
  maxInlineSize?: CSSProperties['maxInlineSize'];
  borderRadius?: CSSProperties['borderRadius'];
  margin?: CSSProperties['margin'];
  colorFrom?: string;
  colorTo?: string;
  /** Seconds. */
  duration?: number;
  noAnimation?: boolean;
}

/** Takes no room, yet gives the bar the height of a line of text. */
const ZERO_WIDTH_NON_JOINER = '\u200c';

/** A grey bar in the place of what is still loading. */
export function Skeleton({
  width,
  height,
  inlineSize,
  blockSize,
  maxWidth,
  maxInlineSize,
  borderRadius,
  margin,
  colorFrom,
  colorTo,
  duration,
  noAnimation = false,
  style,
  children = ZERO_WIDTH_NON_JOINER,
  ...rest
}: SkeletonProps) {
  // Spreading a falsy value adds nothing, so a missing or empty colour sets no property. The
  // finite check lets a duration of 0 through as "0s", which a plain truth check would drop, and
  // keeps undefined and NaN out.
  const variables = {
    ...(colorFrom && { '--kesto_internal--skeleton_color_from': colorFrom }),
    ...(colorTo && { '--kesto_internal--skeleton_color_to': colorTo }),
    ...(Number.isFinite(duration) && { '--kesto_internal--skeleton_animation_duration': `${duration}s` }),
  };
  // The caller's style is spread last and wins: a width of 100 with a style width of 50 gives 50.
  return (
    <KitElement
      Component="span"
      {...rest}
      baseClassName={classNames('kestoSkeleton', noAnimation && 'kestoSkeleton--disableAnimation')}
      style={{
        width,
        height,
        inlineSize,
        blockSize,
        maxWidth,
        maxInlineSize,
        borderRadius,
        margin,
        ...variables,
        ...style,
      }}
    >
      {children}
    </KitElement>
  );
}
