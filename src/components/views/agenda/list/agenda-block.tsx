/*
 * Lays out a titled section of the list, with an optional link beside its heading and the rows
 * below. The looks that vary are plain flags turned into classes, so the block holds no state.
 */
import type { ReactNode, Ref } from 'react';
import { classNames, Link } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './agenda-block.module.css';

interface AgendaBlockProps {
  /**
   * Handed straight to the section element, so a caller can find or measure the whole block,
   * heading included.
   */
  ref?: Ref<HTMLElement>;
  heading: ReactNode;
  link?: ReactNode;
  /** For a day, which stays named while its rows scroll by. */
  headingStays?: boolean;
  hasReducedOffset?: boolean;
  testId?: string;
  children: ReactNode;
}

export function AgendaBlock({
  ref,
  heading,
  link,
  headingStays,
  hasReducedOffset,
  testId,
  children,
}: AgendaBlockProps) {
  return (
    <section
      ref={ref}
      className={classNames(
        styles.block,
        headingStays && styles.headingStays,
        hasReducedOffset && styles.reducedOffset,
      )}
      {...getTestIdProps(testId)}
    >
      <div className={styles.header}>
        <h2 className={styles.heading}>{heading}</h2>
        {link}
      </div>
      {children}
    </section>
  );
}

/**
 * The clickable text meant for the `link` slot of a block.
 */
export function AgendaBlockLink({
  text,
  testId,
  onClick,
}: {
  text: string;
  testId?: string;
  onClick: () => void;
}) {
  return (
    <Link onClick={onClick} {...getTestIdProps(testId)}>
      <span className={styles.link}>{text}</span>
    </Link>
  );
}
