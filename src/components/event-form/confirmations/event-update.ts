import type { UpdateEventRequest } from '@/components/event-services';
import type { EventFormField } from '@/components/form-model';
import type { CalendarType } from '@/config';

/** What a save of the form asks of the server. */
export interface EventUpdateInput
  extends Omit<UpdateEventRequest, 'updatedFields' | 'refetchAnyway' | 'options'> {
  calendarType?: CalendarType;
}

/** One save, on its way from the form through the question about the range to the mutation. */
export interface EventUpdate {
  event: EventUpdateInput;
  updatedFields?: readonly EventFormField[];
  refetchAnyway?: boolean;
  /** The people besides the user who will hear of it. */
  attendeesCount?: number;
}
