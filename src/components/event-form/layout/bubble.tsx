import type { ReactNode } from 'react';
import styles from './bubble.module.css';

interface BubbleProps {
  title: string;
  text: string;
  after?: ReactNode;
}

/** A notice whose arrow points at the row beneath it. */
export function Bubble({ title, text, after }: BubbleProps) {
  return (
    <aside className={styles.bubble} aria-label={title}>
      <div className={styles.texts}>
        <div className={styles.title}>{title}</div>
        {text}
      </div>
      {after}
    </aside>
  );
}
