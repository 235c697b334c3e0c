import type { ComponentProps, ReactNode, RefObject } from 'react';
import { CustomScrollbar, SCROLLBAR_AUTO_HIDE_DELAY } from '@/components/controls';
import { classNames } from '@/kit';
import styles from './layout.module.css';

/** Takes the rest of its column's height; what it holds scrolls inside. */
export function FlexGrowContainer({ className, ...rest }: ComponentProps<'div'>) {
  return <div {...rest} className={classNames(styles.grow, className)} />;
}

/** The title stays over the rows while they scroll, where there is room. */
export function TitledRows(props: { children: ReactNode }) {
  return (
    <FlexGrowContainer className={styles.titled}>
      <div {...props} className={styles.titledRows} />
    </FlexGrowContainer>
  );
}

export function FormBody({ className, ...rest }: ComponentProps<'div'>) {
  return <div {...rest} className={classNames(styles.body, className)} />;
}

/** Takes no room while none of its rows shows. */
export function FormSection({ children }: { children?: ReactNode }) {
  return <div className={styles.section}>{children}</div>;
}

interface FormScrollProps {
  isEnabled: boolean;
  /** Gets the element that scrolls. */
  scrollableRef?: RefObject<HTMLElement | null>;
  children: ReactNode;
}

export function FormScroll({ isEnabled, scrollableRef, children }: FormScrollProps) {
  return (
    <CustomScrollbar
      ref={(handle) => {
        if (scrollableRef) scrollableRef.current = handle?.scrollerElement ?? null;
      }}
      noScrollX
      noScrollY={!isEnabled}
      autoHideDelay={SCROLLBAR_AUTO_HIDE_DELAY}
      className={classNames(styles.scroll, !isEnabled && styles.held)}
      scrollerProps={{ className: styles.rows }}
    >
      {children}
    </CustomScrollbar>
  );
}
