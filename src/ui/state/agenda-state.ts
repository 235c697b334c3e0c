/*
 * Holds whether the agenda shows its form and which event is selected, starting with neither.
 * Screens read each field through its own selector, and select an event, or null for none, through
 * the action.
 */
import { createGlobalState, createGlobalStateSelector, defineActionsOf } from '@/foundation/state';

export const AGENDA_STATE_NAMESPACE = 'calendar/agendaState';

/** Whatever form of an event a screen has at hand. */
interface SelectedEvent {
  /**
   * The one field required, so differently shaped events fit.
   */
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

export const setAgendaSelectedEvent = defineActionsOf(agendaState)(
  'setAgendaSelectedEvent',
  (_state, selectedEvent: SelectedEvent | null) => ({ selectedEvent }),
  'pending',
);
