/*
 * Draws the head of a calendar: two arrow buttons around the shown month, which is a plain title
 * or a pair of select boxes. It keeps no month itself. A pick goes out as a new date through
 * `onChange`, the arrows only call their own handlers, and the parent has to pass the resulting
 * `viewDate` back in.
 */
import type { ReactNode } from 'react';
import { IconButton, type IconButtonProps } from '../button/icon-button';
import { classNames } from '../element/class-names';
import type { KitElementProps } from '../element/kit-element';
import { KitElement } from '../element/kit-element';
import { Icon20Dropdown, Icon24ChevronLeft, Icon24ChevronRight } from '../icons/icons.generated';
import { useConfigProvider } from '../platform/kit-config';
import { NativeSelect } from '../select/native-select';
import { Headline } from '../typography/typography';
import { addMonths, getMonthNames, getYearsAround } from './calendar-dates';
import './calendar.css';

export interface CalendarHeaderProps extends Omit<KitElementProps, 'onChange'> {
  /**
   * The day and the time go along with a pick, but the day is cut to the length of the new month:
   * from 31 March, picking April gives 30 April.
   */
  viewDate: Date;
  /** Another month or year was picked. */
  onChange?: (date: Date) => void;
  /**
   * Called without a date, so the parent works out the month.
   */
  onPrevMonth?: () => void;
  onNextMonth?: () => void;
  prevMonthIcon?: ReactNode;
  nextMonthIcon?: ReactNode;
  /** Attributes of the buttons, such as test ids. */
  prevMonthProps?: IconButtonProps;
  /**
   * Spread after `label` and `onClick`, so both can be replaced from here; `className` is added to
   * the button's own.
   */
  nextMonthProps?: IconButtonProps;
  /**
   * The title that takes the place of the selects is a polite live region, so a screen reader can
   * tell the new month after an arrow is pressed.
   */
  disablePickers?: boolean;
}

export function CalendarHeader({
  viewDate,
  onChange,
  onPrevMonth,
  onNextMonth,
  prevMonthIcon = <Icon24ChevronLeft />,
  nextMonthIcon = <Icon24ChevronRight />,
  prevMonthProps,
  nextMonthProps,
  disablePickers = false,
  ...rest
}: CalendarHeaderProps) {
  const { locale } = useConfigProvider();
  // The index is the month number that `getMonth` returns, 0 to 11, so it serves for the title and
  // for the option values alike.
  const monthNames = getMonthNames(locale);
  const month = viewDate.getMonth();
  const year = viewDate.getFullYear();

  // A select gives text, hence `Number`. Both picks become a distance in months: March to January
  // is 0 - 2 = -2, and 2026 to 2024 is 12 * -2 = -24. The list of years is centred on the shown
  // year and moves with it.
  return (
    <KitElement {...rest} baseClassName="kestoCalendarHeader">
      <IconButton
        label="Предыдущий месяц"
        onClick={onPrevMonth}
        {...prevMonthProps}
        className={classNames('kestoCalendarHeader__navigation', prevMonthProps?.className)}
      >
        {prevMonthIcon}
      </IconButton>
      {disablePickers ? (
        <Headline aria-live="polite" className="kestoCalendarHeader__title">
          {monthNames[month]} {year}
        </Headline>
      ) : (
        <div className="kestoCalendarHeader__pickers">
          <NativeSelect
            aria-label="Месяц"
            selectType="accent"
            icon={<Icon20Dropdown />}
            value={month}
            onChange={(event) => onChange?.(addMonths(viewDate, Number(event.target.value) - month))}
          >
            {monthNames.map((name, index) => (
              <option key={name} value={index}>
                {name}
              </option>
            ))}
          </NativeSelect>
          <NativeSelect
            aria-label="Год"
            selectType="accent"
            icon={<Icon20Dropdown />}
            value={year}
            onChange={(event) => onChange?.(addMonths(viewDate, 12 * (Number(event.target.value) - year)))}
          >
            {getYearsAround(year).map((one) => (
              <option key={one} value={one}>
                {one}
              </option>
            ))}
          </NativeSelect>
        </div>
      )}
      <IconButton
        label="Следующий месяц"
        onClick={onNextMonth}
        {...nextMonthProps}
        className={classNames('kestoCalendarHeader__navigation', nextMonthProps?.className)}
      >
        {nextMonthIcon}
      </IconButton>
    </KitElement>
  );
}
