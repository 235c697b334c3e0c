/*
 * Turns layout props into class names, and numeric gaps into inline custom properties. `Flex`
 * first splits `gap` into a column and a row value. Both values then pass through `gapStyle`,
 * which answers to numbers, and `gapClass`, which answers to size names. `Flex.Item` handles the
 * settings of a single child.
 */
import type { CSSProperties } from 'react';
import { classNames } from '../element/class-names';
import { KitElement, type KitElementProps } from '../element/kit-element';
import './flex.css';

/**
 * One list serves both the type and the check at run time, so a new size belongs here.
 */
const GAP_SIZES = ['2xs', 'xs', 's', 'm', 'l', 'xl', '2xl', '3xl', '4xl'] as const;
type GapSize = (typeof GAP_SIZES)[number];
export type FlexGap = number | GapSize;

const ALIGN = ['start', 'end', 'center', 'stretch', 'baseline'] as const;
const JUSTIFY = ['start', 'end', 'center', 'space-around', 'space-between', 'space-evenly'] as const;

export interface FlexProps extends KitElementProps {
  direction?: 'row' | 'column';
  reverse?: boolean;
  noWrap?: boolean;
  /** For both axes, or between columns and between rows. */
  gap?: FlexGap | [FlexGap, FlexGap];
  align?: (typeof ALIGN)[number];
  justify?: (typeof JUSTIFY)[number];
  margin?: 'none' | 'auto';
}

export function Flex({
  direction = 'row',
  reverse = false,
  noWrap = false,
  gap,
  align,
  justify,
  margin = 'none',
  style,
  ...rest
}: FlexProps) {
  // `12` becomes `[12, 12]`, while `[8, 'm']` gives 8px between columns and the class
  // `kesto-row-gap--m` for rows. A lone `0` is falsy and writes no gap, like leaving it out; `[0,
  // 0]` writes `0px` for both axes.
  const gaps = Array.isArray(gap) ? gap : gap ? [gap, gap] : [];
  return (
    <KitElement
      {...rest}
      style={{ ...style, ...gapStyle('column', gaps[0]), ...gapStyle('row', gaps[1]) }}
      baseClassName={classNames(
        'kestoFlex',
        !noWrap && 'kestoFlex--wrap',
        reverse && 'kestoFlex--reverse',
        direction !== 'row' && 'kestoFlex--direction-column',
        margin !== 'none' && 'kestoFlex--margin-auto',
        align && ALIGN.includes(align) && `kestoFlex--align-${align}`,
        justify && JUSTIFY.includes(justify) && `kestoFlex--justify-${justify}`,
        gapClass('column', gaps[0]),
        gapClass('row', gaps[1]),
      )}
    />
  );
}

function gapStyle(axis: 'column' | 'row', gap: FlexGap | undefined): CSSProperties | undefined {
  // A size name yields undefined here, and spreading that adds nothing to the style.
  if (typeof gap !== 'number') return undefined;
  const property = `--kesto_internal--${axis}_gap`;
  return { [property]: `${gap}px` };
}

const gapClass = (axis: 'column' | 'row', gap: FlexGap | undefined) =>
  typeof gap === 'string' && GAP_SIZES.includes(gap) && `kesto-${axis}-gap--${gap}`;

const ALIGN_SELF = ['start', 'end', 'center', 'baseline', 'stretch'] as const;
const FLEX = ['grow', 'shrink', 'content', 'fixed'] as const;

interface FlexItemProps extends KitElementProps {
  alignSelf?: (typeof ALIGN_SELF)[number];
  flex?: (typeof FLEX)[number];
  flexBasis?: CSSProperties['flexBasis'];
}

/**
 * The basis is compared with undefined so that `0` still reaches the style.
 */
function FlexItem({ alignSelf, flex, flexBasis, style, ...rest }: FlexItemProps) {
  return (
    <KitElement
      {...rest}
      style={flexBasis === undefined ? style : { ...style, flexBasis }}
      baseClassName={classNames(
        'kestoFlexItem',
        alignSelf && ALIGN_SELF.includes(alignSelf) && `kestoFlexItem--align-self-${alignSelf}`,
        flex && FLEX.includes(flex) && `kestoFlexItem--flex-${flex}`,
      )}
    />
  );
}

Flex.Item = FlexItem;
