/*
 * Makes formatters that write a number of bytes in the largest unit it fills.
 */
import { formatMessage } from '@/foundation/messages';
import { messages } from '../messages';

const STEP = 1024;
const UNITS = [messages.bytes, messages.kilobytes, messages.megabytes, messages.gigabytes];

/** `round` is the most decimals. */
export function formatFileSize({ round = 2 } = {}): (bytes: number) => string {
  return (bytes) => {
    // Counts the steps reached: 1536 passes 1024 alone, so the power is 1 and 1.5 is shown.
    const power = UNITS.slice(1).filter((_, index) => bytes >= STEP ** (index + 1)).length;
    return `${Number((bytes / STEP ** power).toFixed(round))} ${formatMessage(UNITS[power] ?? messages.bytes)}`;
  };
}
