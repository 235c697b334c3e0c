/** The date moved to the day "2024-03-05", at the same time of day. */
export function parseIsoDay(date: Date, text: string): Date {
  const [year, month, day] = text.split('-').map(Number);
  if (year === undefined || month === undefined || day === undefined)
    throw new Error('Incorrect string passed');
  const moved = new Date(date);
  moved.setFullYear(year, month - 1, day);
  return moved;
}
