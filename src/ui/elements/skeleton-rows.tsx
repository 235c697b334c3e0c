/*
 * Draws placeholder rows for text that is still loading. The list repeats one row `count` times
 * and hands its line and avatar settings down to each.
 */
import { range } from 'es-toolkit';
import { classNames } from '@/kit';
import styles from './skeleton-rows.module.css';

const LINE_HEIGHT_PX = 20;

export interface SkeletonRowProps {
  lines?: number;
  withAvatar?: boolean;
  className?: string;
}

/** Holds the place of a row of text that is still loading. */
export function SkeletonRow({ lines = 1, withAvatar = false, className }: SkeletonRowProps) {
  // The square avatar is as high as the lines beside it: two lines give 20 * 2 = 40 px.
  const avatarSize = LINE_HEIGHT_PX * lines;
  return (
    <div className={classNames(styles.row, className)} aria-hidden>
      {withAvatar && <div className={styles.avatar} style={{ width: avatarSize, height: avatarSize }} />}
      <div className={styles.lines}>
        {range(lines).map((position) => (
          <div key={position} className={styles.line} />
        ))}
      </div>
    </div>
  );
}

export interface SkeletonListProps extends SkeletonRowProps {
  count?: number;
  itemClassname?: string;
}

/**
 * `className` is taken out of `row` because it belongs to the list itself; the rows get
 * `itemClassname` in its place.
 */
export function SkeletonList({ count = 3, className, itemClassname, ...row }: SkeletonListProps) {
  return (
    <div className={classNames(styles.list, className)} aria-busy>
      {range(count).map((position) => (
        <SkeletonRow key={position} {...row} className={itemClassname} />
      ))}
    </div>
  );
}
