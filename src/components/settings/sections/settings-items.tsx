/*
 * Provides the frames that settings sections are drawn in: an outlined card with a title, a bare
 * container, and a titled block closed by a separator. The titled block is built on the bare
 * container, so a change to TouchSettingsItem shows in SettingsContentItem as well. The test id
 * goes to the outermost element.
 */
import type { ReactNode } from 'react';
import { Card, Separator, Title } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './sections.module.css';

interface ItemProps {
  title: string;
  testId: string;
  children: ReactNode;
}

export function GeneralSettingsItem({ title, testId, children }: ItemProps) {
  return (
    <Card Component="section" mode="outline" className={styles.card} {...getTestIdProps(testId)}>
      <Title level="3" Component="h2">
        {title}
      </Title>
      {children}
    </Card>
  );
}

export function TouchSettingsItem({ testId, children }: Omit<ItemProps, 'title'>) {
  return (
    <div className={styles.section} {...getTestIdProps(testId)}>
      {children}
    </div>
  );
}

export function SettingsContentItem({ title, testId, children }: ItemProps) {
  return (
    <TouchSettingsItem testId={testId}>
      <Title level="1" Component="h2">
        {title}
      </Title>
      {children}
      <Separator wide />
    </TouchSettingsItem>
  );
}
