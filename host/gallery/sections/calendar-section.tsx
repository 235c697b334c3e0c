/*
 * Shows two controlled calendars, each with its own state, so a day picked in one leaves the other
 * as it was.
 */
import { useState } from 'react';
import { Calendar } from '@/kit';
import { Row, Section } from '../section';

export function CalendarSection() {
  // Months count from zero, so this is 18 March 2026 at noon, inside the range that opens on 5
  // March.
  const [date, setDate] = useState(() => new Date(2026, 2, 18, 12));
  const [day, setDay] = useState<Date>();
  return (
    <Section id="calendar" title="Календарь">
      <Row name="С выбором месяца и года; раньше 5 марта нельзя">
        <Calendar value={date} onChange={setDate} minDate={new Date(2026, 2, 5)} />
      </Row>
      <Row name="Сегодня; без выбора месяца, без соседних месяцев">
        <Calendar value={day} onChange={setDay} disablePickers showNeighboringMonth={false} />
      </Row>
    </Section>
  );
}
