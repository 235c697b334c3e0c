import { useRef, useState } from 'react';
import { useSaveCalendar } from '@/client/models';
import { Access } from '@/config';
import { createUuid } from '@/foundation/ids';
import type { CalendarFormState } from './calendar-form-model';

/**
 * Makes the one calendar of a form, as often as it takes. It keeps its uid: the server may have it already, with only the
 * answer lost. There it stays as it first came, and has to be told of what was changed since.
 */
export function useNewCalendar() {
  const { updateCalendar, loading: isUpdating } = useSaveCalendar();
  const [uid] = useState(() => createUuid().toUpperCase());
  const sent = useRef<CalendarFormState[]>([]);

  async function send<Answer>(
    state: CalendarFormState,
    create: (uid: string) => Promise<Answer>,
  ): Promise<Answer> {
    const earlier = sent.current;
    sent.current = [...earlier, state];
    const answer = await create(uid);
    // Nobody has heard yet which of the guests could not be invited.
    const owners = state.attendees.filter(({ access }) => access === Access.FULL);
    const unanswered = earlier.flatMap((calendar) => [calendar, { ...calendar, attendees: owners }]);
    await updateCalendar({ uid, oldCalendar: state, unanswered, newCalendar: state });
    return answer;
  }

  return { send, isUpdating };
}
