/*
 * Shows a button with the number of active filters and, once pressed, a menu of facility switches,
 * a capacity field and a reset item. The filter values belong to the parent: changes go out
 * through the two callbacks and come back in `filters`, so the menu itself keeps only whether it
 * is open.
 */
import { useRef, useState } from 'react';
import { ActionSheet, ActionSheetItem, Button, Input, KitPortal, Separator, Switch } from '@/kit';
import { Icon24Filter } from '@/kit/icons';
import { type BookingFilters, FACILITIES, type Facility } from '../api/records';
import { useBookingI18n } from '../texts/booking-i18n';
import styles from './filters.module.css';

export interface FilterMenuProps {
  filters: BookingFilters;
  onSwitchFilterChange: (name: Facility, value: boolean) => void;
  /**
   * Null means no demand on capacity: a cleared field and a typed 0 both arrive as null, a typed
   * 12 as the number 12.
   */
  onCapacityFilterChange: (capacity: number | null) => void;
}

/** The button that counts the filters in force, with the menu that sets them. */
export function FilterMenu({ filters, onSwitchFilterChange, onCapacityFilterChange }: FilterMenuProps) {
  const { i18n } = useBookingI18n();
  // Lost on a remount, which the planner uses to close the menu when its own visibility flips.
  const [isOpen, setIsOpen] = useState(false);
  const button = useRef<HTMLElement>(null);
  // Counts the truthy values, so a filter that is off has to be falsy: the projector and a
  // capacity of 8 give 2. A count of 0 is not printed.
  const count = Object.values(filters).filter(Boolean).length;

  // Sends one call per facility and one for the capacity within the same press, so the parent must
  // apply each to its latest state and not to the one it last rendered.
  const reset = () => {
    for (const facility of FACILITIES) onSwitchFilterChange(facility, false);
    onCapacityFilterChange(null);
  };

  return (
    <>
      <Button
        size="m"
        mode="tertiary"
        appearance="neutral"
        align="left"
        before={<Icon24Filter width={20} height={20} />}
        className={styles.filter}
        getRootRef={button}
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(true)}
      >
        {`${i18n('filter')} ${count || ''}`}
      </Button>
      {isOpen && (
        <KitPortal>
          <ActionSheet
            mode="menu"
            placement="bottom-end"
            aria-label={i18n('filter')}
            toggleRef={button}
            popupOffsetDistance={4}
            onClose={() => setIsOpen(false)}
          >
            {FACILITIES.map((facility) => (
              <ActionSheetItem
                key={facility}
                role="switch"
                aria-checked={filters[facility]}
                autoCloseDisabled
                after={<Switch readOnly aria-hidden checked={filters[facility]} />}
                onClick={() => onSwitchFilterChange(facility, !filters[facility])}
              >
                {i18n(facility)}
              </ActionSheetItem>
            ))}
            <div className={styles.capacity}>
              <Input
                type="number"
                inputMode="numeric"
                name="capacity"
                aria-label={i18n('attendeesCount')}
                placeholder={i18n('attendeesCount')}
                value={filters.capacity ?? ''}
                onChange={(event) => onCapacityFilterChange(Number(event.target.value) || null)}
              />
            </div>
            <Separator wide />
            <ActionSheetItem onImmediateClick={reset}>{i18n('resetEverything')}</ActionSheetItem>
          </ActionSheet>
        </KitPortal>
      )}
    </>
  );
}
