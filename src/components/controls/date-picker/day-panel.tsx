import { useState } from 'react';
import { toUserTimezone } from '@/config/user-time';
import { DatePickerOverlay } from './date-picker-overlay';
import styles from './day-in-calendar-icon.module.css';

/** A month under the header. It starts from the shown date each time it opens. */
export function DayPanel({ viewDate, onChoose }: { viewDate: Date; onChoose: (date: Date) => void }) {
  const [day, setDay] = useState(viewDate);
  return (
    <div className={styles.panel}>
      <DatePickerOverlay
        withButtons
        value={day}
        onChange={setDay}
        onReadyClick={() => onChoose(day)}
        onTodayClick={() => onChoose(toUserTimezone())}
      />
    </div>
  );
}
