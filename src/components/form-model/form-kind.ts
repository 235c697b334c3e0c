import { CalendarType } from '@/config';

export type FormKind = 'event' | 'task';

export function getFormKind(calendarType: CalendarType | null | undefined): FormKind | undefined {
  if (!calendarType) return undefined;
  return calendarType === CalendarType.TASKS ? 'task' : 'event';
}
