/*
 * Explains, under a headline that sums them up, on which dates each partly free room is taken. The
 * headline decides whether anything is drawn: `getOverlapsHeadline` gives none unless at least one
 * room is partly free, so the list below it is never empty.
 */
import { classNames, Flex, Footnote, Subhead } from '@/kit';
import { ConfroomStatus } from '../confroom-status';
import { TEST_IDS, testIdAttribute } from '../test-attributes';
import { useBookingI18n } from '../texts/booking-i18n';
import { formatDatesList } from '../texts/format-dates';
import styles from './notes.module.css';
import { type ConfroomWithOverlaps, getOverlapsHeadline } from './room-notes';

interface OverlapsTextProps {
  confroomsWithOverlaps?: readonly ConfroomWithOverlaps[];
  timezone?: string;
}

/** On which dates of a series which rooms are taken. */
export function OverlapsText({ confroomsWithOverlaps = [], timezone }: OverlapsTextProps) {
  const { i18n } = useBookingI18n();
  const headline = getOverlapsHeadline(confroomsWithOverlaps, i18n);
  if (!headline) return null;
  // Fully busy rooms show up in the headline alone: with one busy and two partly free rooms, two
  // lines follow it.
  const partlyBusy = confroomsWithOverlaps.filter(({ status }) => status === ConfroomStatus.PARTIALLY_FREE);

  return (
    <Flex
      direction="column"
      noWrap
      gap={4}
      className={styles.overlaps}
      {...testIdAttribute(TEST_IDS.overlapsError)}
    >
      <Subhead Component="p">{headline}</Subhead>
      {partlyBusy.map(({ id, name, location, overlaps }) => (
        <Footnote key={id} className={classNames(styles.secondary, styles.room)}>
          {i18n('confroomNameBusy', {
            confroomLabel: location?.name ? `${name}, ${location.name}` : name,
            datesLabel: formatDatesList(overlaps, i18n, timezone),
          })}
        </Footnote>
      ))}
    </Flex>
  );
}
