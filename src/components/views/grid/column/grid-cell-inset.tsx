/*
 * Places its children in a column by turning the fractions of an inset into CSS percentages, so
 * the box follows the column's size without being measured again.
 */
import type { ReactNode, Ref } from 'react';
import { classNames } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import type { GridInset } from '../geometry/grid-inset';
import { toCssPercent } from '../geometry/percent';
import styles from './grid-cell-inset.module.css';

export interface GridCellInsetProps {
  /**
   * An undefined value is left out by React, and the style sheet then decides the layer.
   */
  inset: GridInset;
  /** Without it the cell lies on the layer of the cells. */
  zIndex?: number;
  /** The hour lines show through. */
  isTransparent?: boolean;
  className?: string;
  testId?: string;
  /**
   * Written only to data attributes; the position comes from `inset` alone.
   */
  from?: string;
  to?: string;
  /**
   * Adds an inner box around the children. Switching it on a mounted cell changes the tree, so
   * React mounts the children anew.
   */
  isDndAndResizeEnabled?: boolean;
  ref?: Ref<HTMLDivElement>;
  children?: ReactNode;
}

/** A box at a cell's place in its column. */
export function GridCellInset({
  inset,
  zIndex,
  isTransparent,
  className,
  testId,
  from,
  to,
  isDndAndResizeEnabled,
  ref,
  children,
}: GridCellInsetProps) {
  return (
    <div
      ref={ref}
      className={classNames(styles.cell, !isTransparent && styles.backed, className)}
      style={{
        top: toCssPercent(inset.top),
        left: toCssPercent(inset.left),
        width: toCssPercent(inset.width),
        height: toCssPercent(inset.height),
        zIndex,
      }}
      data-time-from={from}
      data-time-to={to}
      {...getTestIdProps(testId)}
    >
      {isDndAndResizeEnabled ? <div className={styles.inner}>{children}</div> : children}
    </div>
  );
}
