/*
 * Shows one month as a grid of days over a shade that closes it. The month on view is the picker's
 * own state, while the selected day belongs to the parent: leafing changes only the former, and a
 * press on a day goes out through onPick.
 */
import chevronLeft from 'lucide-static/icons/chevron-left.svg?raw';
import chevronRight from 'lucide-static/icons/chevron-right.svg?raw';
import { useState } from 'react';
import { Icon } from './icon';
import { getMonthDays, isSameDay } from './month-days';

interface DatePickerProps {
  selected: Date;
  onPick: (day: Date) => void;
  onClose: () => void;
}

/**
 * Begins with Monday, so the days below must begin with a Monday too, or they stand under the
 * wrong names.
 */
const weekdays = ['пн', 'вт', 'ср', 'чт', 'пт', 'сб', 'вс'];

export function DatePicker({ selected, onPick, onClose }: DatePickerProps) {
  // Taken from the selected day at mounting only; a later selection does not turn the page.
  const [month, setMonth] = useState(new Date(selected.getFullYear(), selected.getMonth(), 1));
  // Date carries over the year: December plus one is January of the next. Day 1 exists in each
  // month, whereas 31 January plus one month would land in March.
  const leaf = (step: number) => setMonth(new Date(month.getFullYear(), month.getMonth() + step, 1));
  const today = new Date();
  return (
    <>
      <button type="button" className="shade" aria-label="Закрыть выбор даты" onClick={onClose} />
      <div className="date-picker" role="dialog" aria-label="Выбор даты">
        <header>
          <h2>{month.toLocaleDateString('ru', { month: 'long', year: 'numeric' }).replace(' г.', '')}</h2>
          <button type="button" className="bar-button" aria-label="Предыдущий месяц" onClick={() => leaf(-1)}>
            <Icon svg={chevronLeft} />
          </button>
          <button type="button" className="bar-button" aria-label="Следующий месяц" onClick={() => leaf(1)}>
            <Icon svg={chevronRight} />
          </button>
        </header>
        <div className="date-grid">
          {weekdays.map((name) => (
            <small key={name}>{name}</small>
          ))}
          {getMonthDays(month).map((day) => (
            <button
              key={day.getTime()}
              type="button"
              className={day.getMonth() === month.getMonth() ? undefined : 'other-month'}
              aria-label={day.toLocaleDateString('ru', { day: 'numeric', month: 'long' })}
              aria-pressed={isSameDay(day, selected)}
              aria-current={isSameDay(day, today) ? 'date' : undefined}
              onClick={() => onPick(day)}
            >
              {day.getDate()}
            </button>
          ))}
        </div>
      </div>
    </>
  );
}
