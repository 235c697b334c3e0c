import { useRef, useState } from 'react';
import { useCurrentUser, useSaveCalendar } from '@/client/models';
import { Access } from '@/config';
import { singleFlight } from '@/foundation/async';
import { createUuid } from '@/foundation/ids';
import { useLatestCallback } from '@/foundation/state/react';
import { useVisit } from '@/navigation';
import { notifyStack } from '@/ui/toasts';
import { toOwnerEntry } from './access/access-entries';
import { type CalendarFormState, useCalendarFormModel } from './calendar-form-model';

interface NewCalendarOptions<Answer> {
  values: Partial<CalendarFormState>;
  create: (uid: string, state: CalendarFormState) => Promise<Answer>;
  onCreated: (answer: Answer) => void;
  /** With the way to try again, and whether its toast has to stay. Gives that toast. */
  onFailed: (error: unknown, retry: () => void, options: { stays: boolean }) => number;
}

/**
 * Makes the one calendar of a form, as often as it takes. It keeps its uid: the server may have it already, with only the
 * answer lost. There it stays as it first came, and has to be told of what was changed since.
 */
export function useNewCalendar<Answer>({ values, create, onCreated, onFailed }: NewCalendarOptions<Answer>) {
  const { user } = useCurrentUser();
  const { updateCalendar } = useSaveCalendar();
  const form = useCalendarFormModel({ attendees: [toOwnerEntry(user)], ...values });
  const [uid] = useState(() => createUuid().toUpperCase());
  const sent = useRef<CalendarFormState[]>([]);
  const [isSaving, setIsSaving] = useState(false);
  const [isValid, setIsValid] = useState(true);
  const visit = useVisit();
  const toast = useRef<number>(undefined);

  async function send(state: CalendarFormState): Promise<Answer> {
    const earlier = sent.current;
    sent.current = [...earlier, state];
    const answer = await create(uid, state);
    // Nobody has heard yet which of the guests could not be invited.
    const owners = state.attendees.filter(({ access }) => access === Access.FULL);
    const unanswered = earlier.flatMap((calendar) => [calendar, { ...calendar, attendees: owners }]);
    await updateCalendar({ uid, oldCalendar: state, unanswered, newCalendar: state });
    return answer;
  }

  const submitForm = useLatestCallback(async (): Promise<void> => {
    if (!isValid) return;
    // What it says of the last attempt is no longer so, and this one may have to say it again.
    notifyStack.removeNotify(toast.current);
    setIsSaving(true);
    await send(form.formState).then(onCreated, (error: unknown) => {
      toast.current = onFailed(error, () => void submit(), { stays: !visit.isShown() });
    });
    setIsSaving(false);
  });
  // One at a time, also from the button of a toast, which outlives the page.
  const [submit] = useState(() => singleFlight(submitForm));

  return {
    form: { ...form, isSaving, titleAutoFocus: true, onChangeValidState: setIsValid },
    footer: { isLoading: isSaving, isDisabled: !isValid, onSubmit: () => void submit() },
  };
}
