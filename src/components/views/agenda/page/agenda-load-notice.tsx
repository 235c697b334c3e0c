import type { ComponentProps } from 'react';
import { GridLoadNotice } from '../../grid';
import styles from './agenda-page.module.css';

/** For a week of which only a part is known, such as an event that began before it. */
export function AgendaLoadNotice(props: Omit<ComponentProps<typeof GridLoadNotice>, 'isInFlow'>) {
  return (
    <div className={styles.notice}>
      <GridLoadNotice {...props} isInFlow />
    </div>
  );
}
