import { keyBy, pick } from 'es-toolkit';
import { type ReactNode, useLayoutEffect, useMemo, useState } from 'react';
import type { Confroom } from '@/booking';
import { FlexGrowContainer } from '@/components/event-form';
import type { OpenEvent } from '@/components/form-model';
import { ConfroomsPlannerContext, useEventFormState } from '@/components/form-services';
import { CONFROOMS_CALENDAR_FORM_ENABLED, CONFROOMS_USING_CALENDAR_FORM } from '@/config/constants';
import { classNames } from '@/kit';
import { lazyComponent } from '@/shell/lazy';
import { CONFROOMS_INITIAL_STATE, type ConfroomsState, confroomsState } from '@/ui/state';
import { useIsPlaceRowReady } from '../location/lazy-field-with-confrooms';
import styles from './rooms.module.css';

const ConfroomsPlannerPanel = lazyComponent(() =>
  import('./planner/confrooms-planner-panel').then((code) => code.ConfroomsPlannerPanel),
);

interface FormWithConfroomsProps {
  /** Chosen already, in the draft that the form was opened with. */
  rooms?: readonly Confroom[];
  children: ReactNode;
}

/** Without what was chosen after the last save, and given up with the form. */
function getKeptRooms({ rooms, getShown }: OpenEvent): Partial<ConfroomsState> {
  if (!rooms) return {};
  const known = Object.assign({}, rooms.initialConfrooms, ...rooms.sentConfrooms, rooms.confrooms);
  const { confrooms: kept } = getShown();
  return { ...rooms, confrooms: kept?.length ? pick(known, kept) : undefined };
}

function ConfroomsPlannerProvider({ rooms, children }: FormWithConfroomsProps) {
  const { openEvent } = useEventFormState();
  const [isConfroomsPlannerOpened, setIsConfroomsPlannerOpened] = useState(false);
  const value = useMemo(
    () => ({ isFormShown: true, isConfroomsPlannerOpened, setIsConfroomsPlannerOpened }),
    [isConfroomsPlannerOpened],
  );

  useLayoutEffect(() => {
    // The rooms of the last event are not this one's. And until the planner's code has come and asked, the row
    // must not offer another way to book.
    const clear = (isAsking: boolean) =>
      confroomsState.set(({ isConfroomsEnabled }) => ({
        ...CONFROOMS_INITIAL_STATE,
        isConfroomsEnabled,
        isConfroomsEnabledLoading: isAsking && !isConfroomsEnabled,
      }));
    clear(CONFROOMS_USING_CALENDAR_FORM);
    if (rooms) confroomsState.set(() => ({ confrooms: keyBy(rooms, ({ id }) => id) }));
    // A save of this event is on its way, or has failed.
    if (openEvent.isKept()) confroomsState.set(() => getKeptRooms(openEvent));
    return () => {
      openEvent.rooms = pick(confroomsState.get(), ['confrooms', 'initialConfrooms', 'sentConfrooms']);
      clear(false);
    };
  }, [rooms, openEvent]);

  return (
    <ConfroomsPlannerContext value={value}>
      <div className={styles.page}>
        <div className={classNames(styles.form, isConfroomsPlannerOpened && styles.covered)}>{children}</div>
        <ConfroomsPlannerPanel />
      </div>
    </ConfroomsPlannerContext>
  );
}

/** Holds a page's form and, where rooms are booked in the calendar, the planner that opens over it. */
export function FormWithConfrooms(props: FormWithConfroomsProps) {
  const Container = CONFROOMS_CALENDAR_FORM_ENABLED ? ConfroomsPlannerProvider : FlexGrowContainer;
  const isReady = useIsPlaceRowReady();
  return isReady ? <Container {...props} /> : null;
}
