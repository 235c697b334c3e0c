/*
 * Draws one room as a toggle button whose look and accessible name follow from its status and from
 * whether it is chosen. `getLook` turns these two into style props, `ConfroomChipView` turns the
 * props into class names, and `ConfroomChip` joins them with the texts, the press handler and a
 * capacity tooltip. No state is kept here: the parent answers whether the room is chosen and acts
 * on a press.
 */
import { Button, type ButtonProps, classNames, Text, Tooltip } from '@/kit';
import { Icon16Done } from '@/kit/icons';
import type { Confroom, ConfroomOverlapInfo } from '../api/records';
import { ConfroomStatus } from '../confroom-status';
import { dataAttributes, TEST_IDS, testIdAttribute } from '../test-attributes';
import { useBookingI18n } from '../texts/booking-i18n';
import { messages } from '../texts/messages';
import { getCountedWord } from '../texts/plural';
import styles from './chips.module.css';

interface ChipLook extends Pick<ButtonProps, 'mode'> {
  variant?: 'positive' | 'stripy' | 'crossed';
  /** Dimmed, but it can still be pressed. */
  diactivated?: boolean;
  hasRedBorder?: boolean;
}

/**
 * An undefined status, as when there is no overlap info for the room, looks like a free one. A
 * chosen partly free room keeps its stripes but is not dimmed; a chosen busy one stays crossed and
 * dimmed and gains the red border.
 */
function getLook(status: ConfroomStatus | undefined, isSelected: boolean): ChipLook {
  if (status === ConfroomStatus.PARTIALLY_FREE) return { variant: 'stripy', diactivated: !isSelected };
  if (status !== ConfroomStatus.BUSY) return isSelected ? { variant: 'positive' } : {};
  return {
    variant: 'crossed',
    diactivated: true,
    ...(isSelected && { hasRedBorder: true, mode: 'tertiary' }),
  };
}

const STATUS_TEXTS: Partial<Record<ConfroomStatus, string>> = {
  [ConfroomStatus.BUSY]: messages.confroomBusy,
  [ConfroomStatus.PARTIALLY_FREE]: messages.confroomPartiallyFree,
};

function ConfroomChipView({
  variant,
  diactivated,
  hasRedBorder,
  className,
  children,
  ...button
}: ChipLook & ButtonProps) {
  // `mode` sits before the spread, so a look may replace it, as the tertiary one of a chosen busy
  // room does; `appearance` sits after it and cannot be replaced.
  return (
    <Button
      size="m"
      mode="secondary"
      {...button}
      appearance="neutral"
      className={classNames(
        styles.chip,
        variant && styles[variant],
        diactivated && styles.dimmed,
        hasRedBorder && styles.refused,
        className,
      )}
    >
      <Text weight="3" Component="span" className={styles.name}>
        {children}
      </Text>
    </Button>
  );
}

interface ConfroomChipProps {
  confroom: Confroom;
  overlapsInfo?: ConfroomOverlapInfo;
  isSelected: (confroom: Confroom) => boolean;
  onSelect: (confroom: Confroom) => void;
}

export function ConfroomChip({ confroom, overlapsInfo, isSelected, onSelect }: ConfroomChipProps) {
  const { i18n } = useBookingI18n();
  const { id, name, capacity } = confroom;
  const status = overlapsInfo?.status;
  const isChosen = isSelected(confroom);
  // Undefined for a free or unknown status, which leaves `aria-label` unset and the visible name
  // as the button's name.
  const statusText = status && STATUS_TEXTS[status];

  const chip = (
    <ConfroomChipView
      {...getLook(status, isChosen)}
      before={isChosen && <Icon16Done />}
      aria-pressed={isChosen}
      aria-label={statusText && `${name}, ${statusText}`}
      onClick={() => onSelect(confroom)}
      {...testIdAttribute(TEST_IDS.chip(id))}
      {...dataAttributes({ 'data-status': status, 'data-selected': isChosen })}
    >
      {name}
    </ConfroomChipView>
  );
  // A missing capacity and a capacity of 0 both give a chip without a tooltip.
  if (!capacity) return chip;
  return (
    <Tooltip
      text={`${capacity} ${getCountedWord(capacity, 'capacityPluralized', i18n)}`}
      // A finger cannot hover: its tap is what opens the tooltip.
      disableCloseAfterClick
      {...testIdAttribute(TEST_IDS.chipCapacity)}
      {...dataAttributes({ 'data-capacity': capacity })}
    >
      {chip}
    </Tooltip>
  );
}
