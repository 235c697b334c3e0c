/*
 * Renders the calendar footer's year dropdown. The parent owns the chosen year: it comes in as a
 * prop, and a pick goes to statistics first and then out through `onChange`. Opening and closing
 * are passed to the back-navigation hook.
 */
import { toUserTimezone } from '@/config/user-time';
import { formatMessage } from '@/foundation/messages';
import { CustomSelect, CustomSelectOption, getYearsAround } from '@/kit';
import { useBackToCloseList } from '@/ui/native';
import { getTestIdProps, onlyInAutotest } from '@/ui/test-attributes';
import { messages } from '../messages';
import { sendStripStat } from '../send-strip-stat';

/**
 * Built once when the module loads, so a change of the user's zone or a new year during the
 * session leaves the list as it was.
 */
const YEAR_OPTIONS = getYearsAround(toUserTimezone().getFullYear(), 100).map((year) => ({
  value: year,
  label: String(year),
}));

export function YearSelect({ year, onChange }: { year: number; onChange: (year: number) => void }) {
  const setIsOpen = useBackToCloseList();
  return (
    <CustomSelect
      id="calendar-footer-year-select"
      aria-label={formatMessage(messages.year)}
      selectType="accent"
      align="right"
      icon={null}
      options={YEAR_OPTIONS}
      value={year}
      popupDirection="bottom-end"
      dropdownOffsetDistance={4}
      dropdownAutoWidth
      autoHideScrollbar
      labelTextTestId={onlyInAutotest(`calendar-footer-year-select-label-${year}`)}
      renderOption={({ option, ...props }) => (
        <CustomSelectOption {...props} {...getTestIdProps(`year-select-${option.value}`)} />
      )}
      onOpen={() => setIsOpen(true)}
      onClose={() => setIsOpen(false)}
      onChange={({ target }) => {
        sendStripStat('change_date_picker', { action: 'Year' });
        // The select's value may arrive as text, while the parent expects a number.
        onChange(Number(target.value));
      }}
      {...getTestIdProps('calendar-footer-year-select')}
    />
  );
}
