/**
 * Writes a moment as local ISO 8601 text, its parts padded to two digits.
 */
function pad(value: number): string {
  return String(value).padStart(2, '0');
}

/** The local time with its offset, as in 2026-12-26T09:05:00+03:00. */
export function formatTracerDate(ms: number): string {
  const date = new Date(ms);
  const day = [date.getFullYear(), pad(date.getMonth() + 1), pad(date.getDate())].join('-');
  const time = [date.getHours(), date.getMinutes(), date.getSeconds()].map(pad).join(':');
  // The platform counts minutes behind UTC, so the sign is turned: -330 becomes 330, written
  // +05:30.
  const offset = -date.getTimezoneOffset();
  if (offset === 0) return `${day}T${time}Z`;
  const size = Math.abs(offset);
  return `${day}T${time}${offset > 0 ? '+' : '-'}${pad(Math.floor(size / 60))}:${pad(size % 60)}`;
}
