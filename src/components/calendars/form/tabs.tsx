/*
 * Draws a row of tabs and the content of the active one, with useActiveOption keeping track of
 * which that is.
 */
import type { ReactNode } from 'react';
import { Title } from '@/kit';
import { useActiveOption } from '@/ui/screen';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './calendar-form.module.css';

interface Tab {
  /**
   * Serves as the React key, so titles must differ within one set of tabs.
   */
  title: string;
  titleTestId?: string;
  /**
   * Mounted only while its tab is active. Two contents of the same component type need different
   * keys, or React carries state from one to the other.
   */
  content: ReactNode;
}

export function Tabs({
  tabs,
  initialActiveIndex = 0,
}: {
  tabs: readonly Tab[];
  initialActiveIndex?: number;
}) {
  const { optionsWithActive, activeOption, setActiveOption } = useActiveOption({
    options: tabs,
    initialActiveOptionIndex: initialActiveIndex,
  });
  // Without an active option, the row of tabs is left out as well.
  if (!activeOption) return null;

  return (
    <>
      <div role="tablist" className={styles.tabs}>
        {optionsWithActive.map(({ option, active }, index) => (
          <button
            key={option.title}
            type="button"
            role="tab"
            aria-selected={active}
            className={styles.tab}
            onClick={() => setActiveOption(index)}
          >
            <Title level="3" weight="2" Component="span" {...getTestIdProps(option.titleTestId)}>
              {option.title}
            </Title>
          </button>
        ))}
      </div>
      <div role="tabpanel" aria-label={activeOption.title}>
        {activeOption.content}
      </div>
    </>
  );
}
