import { EventReactions } from '@/components/controls';
import { useEventFormState } from '@/components/form-services';
import type { Reply } from './use-reply';

/** An answer that a link brings along waits for the form's reminders, since they are saved with it. */
export function ReactButtonsContainer({ reply, className }: { reply: Reply; className?: string }) {
  const { remindersLoaded } = useEventFormState();
  return <EventReactions {...reply} remindersLoaded={remindersLoaded} className={className} />;
}
