/*
 * Defines the actions that change the confrooms store: setters for single fields, a merge of the
 * booked rooms with the person's own choice, and resets. Handlers return just the fields to
 * change. The merge depends on history: `noteSentConfrooms` records the choice at each save, and a
 * later `setConfroomsWithInitial` compares the choice with those records and with the rooms booked
 * before.
 */
import { isEqual, keyBy, pick } from 'es-toolkit';
import type { Confroom, ConfroomOverlaps } from '@/booking';
import { plannerSwitchState } from '@/client/user';
import { createGlobalAction, defineActionsOf } from '@/foundation/state';
import { capitalize } from '@/foundation/text';
import {
  CONFROOMS_INITIAL_STATE,
  CONFROOMS_NAMESPACE,
  type ConfroomsState,
  confroomsState,
} from '@/ui/state';

type Confrooms = readonly Confroom[] | undefined;

const defineAction = defineActionsOf(confroomsState);

/**
 * The action is named after `name`, but the value goes to `field`; the two differ only where a
 * second argument is given.
 */
function defineSetter<Field extends keyof ConfroomsState>(field: Field, name: string = field) {
  return defineAction<ConfroomsState[Field]>(`set${capitalize(name)}`, (_state, value) => ({
    [field]: value,
  }));
}

/**
 * Undefined stays undefined, while an empty list becomes an empty map. Of two rooms with one id
 * the later wins.
 */
const toMap = (confrooms: Confrooms) => confrooms && keyBy(confrooms, ({ id }) => id);

export const setConfrooms = defineAction('setConfrooms', (_state, confrooms: Confrooms) => ({
  confrooms: toMap(confrooms),
  prevConfrooms: confrooms,
}));
/** The booked rooms may come again, changed by somebody else: what was chosen here since stays done. */
export const setConfroomsWithInitial = defineAction(
  'setConfroomsWithInitial',
  ({ confrooms: chosen = {}, initialConfrooms: before = {}, sentConfrooms }, booked: Confrooms) => {
    // Each save may have arrived, or not.
    const known = [before, ...sentConfrooms];
    // A known room that is no longer chosen was taken out here, so it stays out; one that no known
    // state holds was added elsewhere and comes in. With 1 and 2 before, 1 and 3 chosen and 1, 2
    // and 4 booked, the result is 1, 4 and 3.
    const isKept = ({ id }: Confroom) => id in chosen || !known.some((rooms) => id in rooms);
    // Missing from even one known state, a chosen room counts as added here and stays, booked or
    // not. One that all of them hold must be booked still, or it goes.
    const added = Object.values(chosen).filter(({ id }) => known.some((rooms) => !(id in rooms)));
    const confrooms = [...(booked ?? []).filter(isKept), ...added];
    return {
      confrooms: confrooms.length > 0 ? toMap(confrooms) : undefined,
      // Without a list the form would keep a last room that somebody else has given back.
      initialConfrooms: toMap(booked ?? []),
    };
  },
);
/**
 * Having no rooms is recorded too, as an empty map: every room chosen by the time of the next
 * merge then counts as added.
 */
export const noteSentConfrooms = defineAction<void>('noteSentConfrooms', ({ sentConfrooms, confrooms }) => ({
  sentConfrooms: [...sentConfrooms, confrooms ?? {}],
}));
/** The planner reports the same again and again. */
export const setConfroomOverlaps = defineAction(
  'setConfroomOverlaps',
  (state, confroomOverlaps: ConfroomOverlaps) =>
    isEqual(confroomOverlaps, state.confroomOverlaps) ? {} : { confroomOverlaps },
);

export const setIsConfroomsLoading = defineSetter('isConfroomsLoading');
export const setIsConfroomsLoadingError = defineSetter('isConfroomsLoadingError');
export const setIsConfroomOverlapsLoading = defineSetter('isConfroomOverlapsLoading');
export const setIsConfroomOverlapsLoadingError = defineSetter('isConfroomOverlapsLoadingError');
export const setIsConfroomsEnabled = defineSetter('isConfroomsEnabled');
export const setIsConfroomsEnabledLoading = defineSetter('isConfroomsEnabledLoading');
export const setIsConfroomsEnabledError = defineSetter(
  'isConfroomsEnabledLoadingError',
  'isConfroomsEnabledError',
);
export const setConfroomsEventFrom = defineSetter('eventFrom', 'confroomsEventFrom');
export const setConfroomsIsFormEditable = defineSetter('isFormEditable', 'confroomsIsFormEditable');

/**
 * Shared by both resets below, so that they clear the same fields of a series.
 */
const SERIES_FIELDS = [
  'recurrenceDates',
  'isRecurrenceDatesLoading',
  'isRecurrenceDatesLoadingError',
] as const;

export const resetConfroomsRecurrenceDates = defineAction<void>('resetConfroomsRecurrenceDates', () =>
  pick(CONFROOMS_INITIAL_STATE, SERIES_FIELDS),
);
/**
 * What is not listed keeps its value, such as `prevConfrooms`, `eventFrom` and `isFormEditable`.
 */
export const resetConfrooms = defineAction<void>('resetConfrooms', () =>
  pick(CONFROOMS_INITIAL_STATE, [
    'initialConfrooms',
    'sentConfrooms',
    'confrooms',
    'isConfroomsLoading',
    'isConfroomsLoadingError',
    'confroomOverlaps',
    'isConfroomOverlapsLoading',
    'isConfroomOverlapsLoadingError',
    ...SERIES_FIELDS,
  ]),
);

/** After a failure: the dates of the series are asked for anew. */
export const retryRecurrenceDates = createGlobalAction(
  `${CONFROOMS_NAMESPACE}/retryRecurrenceDates`,
  () => undefined,
);

export const consumePendingOpen = defineActionsOf(plannerSwitchState)(
  'consumePendingOpen',
  ({ pendingOpen }) => pendingOpen !== null && { pendingOpen: null },
);
