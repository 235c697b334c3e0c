import { getEventTitle } from './titles';

function normalizeEventTitle(title: string | null | undefined): string {
  return getEventTitle(title);
}

/** A copy as it is shown: an event without a title has a placeholder. Fields that the event lacks stay absent. */
export function normalizeEventFields<E extends { title?: string | null }>(event: E): E {
  return 'title' in event ? { ...event, title: normalizeEventTitle(event.title) } : { ...event };
}
