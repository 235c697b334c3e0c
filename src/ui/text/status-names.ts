import { AttendeeStatus } from '@/config';

/** "NEEDS_ACTION" as class names and test ids have it: "needs-action". */
export function toKebabStatus(status: string): string {
  return status.toLowerCase().replace('_', '-');
}

/**
 * The way back. "free" and "busy" tell of a person's time, not of an answer.
 * @public
 */
export function toAttendeeStatus(uiStatus?: string | null): AttendeeStatus {
  const name = uiStatus?.toUpperCase().replace('-', '_');
  return Object.values(AttendeeStatus).find((status) => status === name) ?? AttendeeStatus.NEEDS_ACTION;
}
