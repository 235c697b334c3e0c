import { isEqual, keyBy, pick } from 'es-toolkit';
import type { Confroom, ConfroomOverlaps } from '@/booking';
import { plannerSwitchState } from '@/client/user';
import { createGlobalAction } from '@/foundation/state';
import { capitalize } from '@/foundation/text';
import {
  CONFROOMS_INITIAL_STATE,
  CONFROOMS_NAMESPACE,
  type ConfroomsState,
  confroomsState,
} from '@/ui/state';

type Confrooms = readonly Confroom[] | undefined;

function defineAction<A = void>(
  name: string,
  update: (argument: A, state: ConfroomsState) => Partial<ConfroomsState>,
) {
  const action = createGlobalAction(`${CONFROOMS_NAMESPACE}/${name}`, (argument: A) => argument);
  confroomsState.on(action.fulfilled, ({ payload }) => confroomsState.set((state) => update(payload, state)));
  return action;
}

function defineSetter<Field extends keyof ConfroomsState>(field: Field, name: string = field) {
  return defineAction<ConfroomsState[Field]>(`set${capitalize(name)}`, (value) => ({ [field]: value }));
}

const toMap = (confrooms: Confrooms) => confrooms && keyBy(confrooms, ({ id }) => id);

export const setConfrooms = defineAction('setConfrooms', (confrooms: Confrooms) => ({
  confrooms: toMap(confrooms),
  prevConfrooms: confrooms,
}));
/** The booked rooms may come again, changed by somebody else: what was chosen here since stays done. */
export const setConfroomsWithInitial = defineAction(
  'setConfroomsWithInitial',
  (booked: Confrooms, { confrooms: chosen = {}, initialConfrooms: before = {}, sentConfrooms }) => {
    // Each save may have arrived, or not.
    const known = [before, ...sentConfrooms];
    const isKept = ({ id }: Confroom) => id in chosen || !known.some((rooms) => id in rooms);
    const added = Object.values(chosen).filter(({ id }) => known.some((rooms) => !(id in rooms)));
    const confrooms = [...(booked ?? []).filter(isKept), ...added];
    return {
      confrooms: confrooms.length > 0 ? toMap(confrooms) : undefined,
      // Without a list the form would keep a last room that somebody else has given back.
      initialConfrooms: toMap(booked ?? []),
    };
  },
);
export const noteSentConfrooms = defineAction<void>('noteSentConfrooms', (_none, state) => ({
  sentConfrooms: [...state.sentConfrooms, state.confrooms ?? {}],
}));
/** The planner reports the same again and again. */
export const setConfroomOverlaps = defineAction(
  'setConfroomOverlaps',
  (confroomOverlaps: ConfroomOverlaps, state) =>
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

const SERIES_FIELDS = [
  'recurrenceDates',
  'isRecurrenceDatesLoading',
  'isRecurrenceDatesLoadingError',
] as const;

export const resetConfroomsRecurrenceDates = defineAction<void>('resetConfroomsRecurrenceDates', () =>
  pick(CONFROOMS_INITIAL_STATE, SERIES_FIELDS),
);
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

export const consumePendingOpen = createGlobalAction(
  'calendar/plannerSwitch/consumePendingOpen',
  () => undefined,
);
plannerSwitchState.on(consumePendingOpen.fulfilled, () =>
  plannerSwitchState.set(({ pendingOpen }) => pendingOpen !== null && { pendingOpen: null }),
);
