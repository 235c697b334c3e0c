/** The months that a typed text stands for: empty for an emptied field, nothing for a text that is refused. */
export function readTypedOffset(text: string, min: number, max: number): number | '' | undefined {
  if (text === '') return '';
  const months = Number.parseInt(text, 10);
  return String(months) === text && months >= min && months <= max ? months : undefined;
}
