import { createGlobalAction, createGlobalState, createGlobalStateSelector } from '@/foundation/state';

export const AGENDA_STATE_NAMESPACE = 'calendar/agendaState';

/** Whatever form of an event a screen has at hand. */
interface SelectedEvent {
  uid: string;
}

export const agendaState = createGlobalState<{ showForm: boolean; selectedEvent: SelectedEvent | null }>(
  AGENDA_STATE_NAMESPACE,
  { showForm: false, selectedEvent: null },
);

export const selectAgendaSelectedEvent = createGlobalStateSelector(
  agendaState,
  (state) => state.selectedEvent,
);
export const selectAgendaShowForm = createGlobalStateSelector(agendaState, (state) => state.showForm);

export const setAgendaSelectedEvent = createGlobalAction(
  `${AGENDA_STATE_NAMESPACE}/setAgendaSelectedEvent`,
  (event: SelectedEvent | null) => ({ event }),
);

agendaState.on(setAgendaSelectedEvent.pending, ({ meta }) =>
  agendaState.set(() => ({ selectedEvent: meta.arg })),
);
