import { useEventFormState } from '@/components/form-services';
import { useConfroomsField } from '../store/use-confrooms-field';

/** Names of the rooms that the event itself tells of, until their service has said which they are. */
export function useBookedRooms(): readonly string[] {
  const { bookedRooms = [] } = useEventFormState().currentFormState;
  const isAnswered = useConfroomsField('initialConfrooms') !== undefined;
  return isAnswered ? [] : bookedRooms;
}
