/*
 * Shows the avatar, the name with its capacity, and an optional hint about the days limit. The
 * name's element is held in state and measured by `useIsCut`; when its text overflows, the same
 * title is wrapped in a tooltip with the full text.
 */
import { debounce } from 'es-toolkit';
import { useEffect, useState } from 'react';
import { IconButton, Tooltip } from '@/kit';
import { Icon16InfoOutline } from '@/kit/icons';
import { dataAttributes, TEST_IDS, testIdAttribute } from '../test-attributes';
import { type WithI18n, withBookingI18n } from '../texts/booking-i18n';
import { messages } from '../texts/messages';
import { getCountedWord } from '../texts/plural';
import { PlannerAvatar } from './planner-avatar';
import styles from './row-meta.module.css';
import type { ScheduleRow } from './timeline-records';

const OVERFLOW_CHECK_DELAY_MS = 100;

function useIsCut(block: HTMLElement | null): boolean {
  const [isCut, setIsCut] = useState(false);
  // The observer reports once when observation begins, so the first measurement needs no call of
  // its own. Later size changes are gathered until 100 ms pass without another.
  useEffect(() => {
    if (!block) return;
    const check = debounce(() => setIsCut(block.scrollWidth > block.clientWidth), OVERFLOW_CHECK_DELAY_MS);
    const observer = new ResizeObserver(() => check());
    observer.observe(block);
    return () => {
      // A check still pending would otherwise set state for an element that is no longer observed.
      check.cancel();
      observer.disconnect();
    };
  }, [block]);
  return isCut;
}

interface RowMetaProps extends Omit<ScheduleRow, 'id' | 'meetings' | 'confroom'> {
  showDaysLimit: boolean;
}

/** Whose row it is. */
export const RowMeta = withBookingI18n<RowMetaProps>(function RowMeta({
  name,
  label,
  photo,
  capacity,
  daysLimit,
  showDaysLimit,
  i18n,
}: RowMetaProps & WithI18n) {
  // State rather than a ref object: wrapping the title in a tooltip or unwrapping it can mount a
  // new element, and storing that one here makes the effect observe it.
  const [block, setBlock] = useState<HTMLElement | null>(null);
  const isCut = useIsCut(block);
  // A capacity of 0 counts as none, here and in the test type below.
  const text = capacity ? `${name}, ${capacity} ${getCountedWord(capacity, 'humanPluralized', i18n)}` : name;
  const title = (
    <div
      ref={setBlock}
      className={styles.name}
      {...testIdAttribute(TEST_IDS.meta)}
      {...dataAttributes({ 'data-test-type': capacity ? 'room' : 'person' })}
    >
      {text}
    </div>
  );

  return (
    <div className={styles.meta}>
      {name && <PlannerAvatar photo={photo || true} name={name} label={label} />}
      {isCut ? (
        <Tooltip text={text} disableCloseAfterClick {...testIdAttribute(TEST_IDS.metaTooltip)}>
          {title}
        </Tooltip>
      ) : (
        title
      )}
      {showDaysLimit && daysLimit ? (
        <Tooltip
          text={messages.daysLimit(daysLimit)}
          placement="top"
          maxWidth={290}
          disableCloseAfterClick
          {...testIdAttribute(TEST_IDS.daysLimit)}
          // Attribute names know no case, and React asks for them in lower case.
          {...dataAttributes({ ['data-daysLimit'.toLowerCase()]: daysLimit })}
        >
          <IconButton
            label={messages.daysLimit(daysLimit)}
            className={styles.limit}
            {...testIdAttribute(TEST_IDS.daysLimitIcon)}
          >
            <Icon16InfoOutline />
          </IconButton>
        </Tooltip>
      ) : null}
    </div>
  );
});
