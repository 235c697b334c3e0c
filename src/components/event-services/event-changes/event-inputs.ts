import type { AttendeeWithRole } from '@/client/models';
import { AttendeeRole } from '@/config';
import { CONFROOMS_USING_CALENDAR_FORM } from '@/config/constants';

export function toAttendeeInput({ email, role }: AttendeeWithRole): { email: string; role: AttendeeRole } {
  return { email, role: role ?? AttendeeRole.REQUIRED };
}

/** Nothing where rooms are not booked through the form, which leaves the field out. */
export function toConfroomsInput(confrooms?: readonly string[] | null): string[] | undefined {
  return CONFROOMS_USING_CALENDAR_FORM ? [...(confrooms ?? [])] : undefined;
}
