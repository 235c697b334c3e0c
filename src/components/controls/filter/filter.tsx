/*
 * Draws chips of which several can be chosen at once. It keeps no choice of its own: the caller
 * passes the selected keys and hears the key of a clicked chip, so a click changes nothing until
 * new keys come down.
 */
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { Chip } from '@/kit';
import styles from './filter.module.css';

interface FilterChipDescriptor<Key extends string = string> {
  type: Key;
  text: string;
  Icon?: ReactNode;
  /**
   * Both colours apply only while the chip is selected.
   */
  selectedBackgroundColor?: string;
  selectedTextColor?: string;
}

interface FilterChipProps<Key extends string> {
  chip: FilterChipDescriptor<Key>;
  isSelected: boolean;
  hasCloseMark?: boolean;
  onClick: (key: Key) => void;
}

function FilterChip<Key extends string>({ chip, isSelected, hasCloseMark, onClick }: FilterChipProps<Key>) {
  const ref = useRef<HTMLElement>(null);

  // A chosen chip, or the cross that it has just got, may lie beyond the edge of the row.
  useLayoutEffect(() => {
    // Also runs on mount for a chip that starts out selected. With "nearest" a chip in full view
    // does not move the row.
    if (isSelected) ref.current?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  }, [isSelected]);

  return (
    <Chip
      getRootRef={ref}
      before={chip.Icon && <span aria-hidden>{chip.Icon}</span>}
      selected={isSelected}
      hasCloseMark={hasCloseMark}
      style={
        isSelected ? { background: chip.selectedBackgroundColor, color: chip.selectedTextColor } : undefined
      }
      onClick={() => onClick(chip.type)}
    >
      {chip.text}
    </Chip>
  );
}

interface FilterProps<Key extends string> {
  chips: readonly FilterChipDescriptor<Key>[];
  /**
   * Plain strings, not Key: one that belongs to no chip simply matches nothing.
   */
  selected: readonly string[];
  /** On several lines, not in one that scrolls sideways. */
  isWrapped?: boolean;
  hasCloseMark?: boolean;
  onChipClick: (key: Key) => void;
}

export function Filter<Key extends string>({
  chips,
  selected,
  isWrapped,
  hasCloseMark,
  onChipClick,
}: FilterProps<Key>) {
  return (
    <div className={isWrapped ? styles.wrapped : styles.row}>
      {chips.map((chip) => (
        <FilterChip
          key={chip.type}
          chip={chip}
          isSelected={selected.includes(chip.type)}
          hasCloseMark={hasCloseMark}
          onClick={onChipClick}
        />
      ))}
    </div>
  );
}
