import { type ReactNode, useDeferredValue } from 'react';
import { Title } from '@/kit';
import type { AttendeesEntityType } from '../picker/attendees-select-props';
import { ATTENDEES_SELECT_TEXTS } from '../picker/select-texts';
import styles from './attendees-header.module.css';

/** As high without its buttons as with them: they follow the people, and their code may come later still. */
export function AttendeesHeader({
  entityType,
  children,
}: {
  entityType: AttendeesEntityType;
  children: ReactNode;
}) {
  const areButtonsDue = useDeferredValue(true, false);
  return (
    <div className={styles.header}>
      <Title level="3" Component="h2">
        {ATTENDEES_SELECT_TEXTS[entityType].title}
      </Title>
      {areButtonsDue && children}
    </div>
  );
}
