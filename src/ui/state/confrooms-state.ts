/*
 * Keeps what the event form knows about meeting rooms: the rooms themselves, their overlaps, the
 * recurrence dates and how loading each of them stands. Selectors derive lists from the maps keyed
 * by room id, and give undefined as long as the data they need is absent.
 */
import type { Confroom, ConfroomOverlaps } from '@/booking';
import type { Interval } from '@/foundation/dates';
import { createGlobalState, createGlobalStateSelector } from '@/foundation/state';

export const CONFROOMS_NAMESPACE = 'calendar/confrooms';

type ByRoomId<T> = Readonly<Record<string, T>>;

/** The meeting rooms of the open event form. */
export interface ConfroomsState {
  isConfroomsEnabled: boolean;
  isConfroomsEnabledLoading: boolean;
  isConfroomsEnabledLoadingError: boolean;
  initialConfrooms: ByRoomId<Confroom> | undefined;
  /** Of each save from this form: the event may have them, though no answer said so. */
  sentConfrooms: readonly ByRoomId<Confroom>[];
  prevConfrooms: readonly Confroom[] | undefined;
  confrooms: ByRoomId<Confroom> | undefined;
  isConfroomsLoading: boolean;
  isConfroomsLoadingError: boolean;
  confroomOverlaps: ConfroomOverlaps | undefined;
  isConfroomOverlapsLoading: boolean;
  isConfroomOverlapsLoadingError: boolean;
  recurrenceDates: readonly Interval[] | undefined;
  isRecurrenceDatesLoading: boolean;
  isRecurrenceDatesLoadingError: boolean;
  eventFrom: Date | undefined;
  isFormEditable: boolean;
}

/**
 * Data starts as undefined rather than empty, so that "not known yet" differs from "none".
 */
export const CONFROOMS_INITIAL_STATE: ConfroomsState = {
  isConfroomsEnabled: false,
  isConfroomsEnabledLoading: false,
  isConfroomsEnabledLoadingError: false,
  initialConfrooms: undefined,
  sentConfrooms: [],
  prevConfrooms: undefined,
  confrooms: undefined,
  isConfroomsLoading: false,
  isConfroomsLoadingError: false,
  confroomOverlaps: undefined,
  isConfroomOverlapsLoading: false,
  isConfroomOverlapsLoadingError: false,
  recurrenceDates: undefined,
  isRecurrenceDatesLoading: false,
  isRecurrenceDatesLoadingError: false,
  eventFrom: undefined,
  isFormEditable: false,
};

export const confroomsState = createGlobalState<ConfroomsState>(CONFROOMS_NAMESPACE, CONFROOMS_INITIAL_STATE);

/**
 * Binds the state once, so each selector below gives just its projection and has its type
 * inferred.
 */
const createSelector = <T>(project: (state: ConfroomsState) => T) =>
  createGlobalStateSelector(confroomsState, project);

/**
 * An empty map gives an empty list, no map gives undefined. Ids that look like whole numbers come
 * first, in ascending order, whatever order they were added in.
 */
export const selectConfroomsList = createSelector(({ confrooms }) => confrooms && Object.values(confrooms));

/** Nothing until it is known who is busy. */
export const selectBusyConfrooms = createSelector(({ confrooms, confroomOverlaps }) => {
  // An empty list would claim that no room is busy.
  if (!confrooms || !confroomOverlaps) return undefined;
  // A room without an entry in the overlaps counts as not busy: with rooms a and b and only a
  // marked 'busy', the result is a alone.
  return Object.values(confrooms).filter(({ id }) => confroomOverlaps[id]?.status === 'busy');
});

export const selectConfroomOverlaps = createSelector((state) => state.confroomOverlaps);
export const selectIsConfroomOverlapsLoadingError = createSelector(
  (state) => state.isConfroomOverlapsLoadingError,
);
export const selectIsRecurrenceDatesLoadingError = createSelector(
  (state) => state.isRecurrenceDatesLoadingError,
);
