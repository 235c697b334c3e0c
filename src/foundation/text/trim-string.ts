const DEFAULT_MAX_LENGTH = 256;

export interface TrimOptions {
  /** What follows a text that was cut, given its full length. */
  tail?: (fullLength: number) => string;
}

function describeCut(fullLength: number): string {
  return `... [TRIMMED: ${fullLength} chars]`;
}

export function trimString(
  text: string,
  max = DEFAULT_MAX_LENGTH,
  { tail = describeCut }: TrimOptions = {},
): string {
  return text.length <= max ? text : text.slice(0, max) + tail(text.length);
}
