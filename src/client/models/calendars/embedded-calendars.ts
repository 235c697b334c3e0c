import { createGlobalAction } from '@/foundation/state';
import { type EmbeddedCalendar, embeddedState } from '@/ui/state';

/** Keeps the calendars that the embedding page has sent, by uid: they carry the pictures for their events. */
export const setAttendeesAvatars = createGlobalAction(
  `${embeddedState.name}/setAttendeesAvatars`,
  (calendars: Readonly<Record<string, EmbeddedCalendar>>) => calendars,
);

embeddedState.on(setAttendeesAvatars.fulfilled, ({ payload }) => {
  embeddedState.set(() => ({ eventsExtends: payload }));
});
