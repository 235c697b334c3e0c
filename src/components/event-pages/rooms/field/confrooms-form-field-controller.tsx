/*
 * Draws the row of rooms in the event form and decides what a tap on it does. Rooms from the
 * shared state come first, with their status; until there are any, the booked rooms are shown by
 * name. From the loading flags, the errors and the network it follows whether the row is a
 * skeleton, a list, a prompt or an error. The planner opens only once the rooms have loaded,
 * because a late answer would overwrite the choice.
 */
import { useState } from 'react';
import { ConfroomStatus } from '@/booking/confroom-status';
import { useIsOffline } from '@/client/network';
import { FormField, FormFieldError, FormFieldHint } from '@/components/controls';
import { useConfroomsPlanner, useEventFormState } from '@/components/form-services';
import { formatMessage, NEWLINE } from '@/foundation/messages';
import { useGlobalState } from '@/foundation/state/react';
import { toShownLine } from '@/foundation/text';
import { classNames, Skeleton } from '@/kit';
import { Icon24Door } from '@/kit/icons';
import { confroomsState } from '@/ui/state';
import { getTestIdProps } from '@/ui/test-attributes';
import { describeConfroom } from '../../chosen-rooms';
import { messages } from '../messages';
import { retryRecurrenceDates } from '../store/confrooms-actions';
import styles from './field.module.css';
import { CONFROOMS_LINE_ID, EmptyClickableField } from './prompts';
import { getPartiallyFreeMessage } from './rooms-texts';
import { useBookedRooms } from './use-booked-rooms';
import { useConfroomsFormSync } from './use-confrooms-form-sync';
import { useConfroomsLoadingFlag } from './use-confrooms-loading-flag';

interface ChipItem {
  uniqueId: string | number;
  confroomName: string;
  description: string;
  /**
   * Undefined until the overlaps are known, and for booked rooms, which are known by name only;
   * such a chip is neither crossed nor striped.
   */
  confroomStatus?: ConfroomStatus | undefined;
}

/** A room that could not be checked counts as taken. */
function useChosenRooms(): ChipItem[] {
  // `confrooms` is missing until something sets it, hence the empty default.
  const [{ confrooms = {}, confroomOverlaps, isConfroomOverlapsLoadingError }] =
    useGlobalState(confroomsState);
  return Object.values(confrooms).map((confroom) => ({
    uniqueId: confroom.id,
    confroomName: confroom.name,
    description: toShownLine(describeConfroom(confroom)),
    confroomStatus: isConfroomOverlapsLoadingError
      ? ConfroomStatus.BUSY
      : confroomOverlaps?.[confroom.id]?.status,
  }));
}

function ConfroomList({ items }: { items: readonly ChipItem[] }) {
  return (
    <span className={styles.chips}>
      {items.map(({ uniqueId, confroomName, description, confroomStatus }) => (
        <span
          key={uniqueId}
          data-status={confroomStatus}
          className={classNames(
            styles.chip,
            confroomStatus === ConfroomStatus.BUSY && styles.crossed,
            confroomStatus === ConfroomStatus.PARTIALLY_FREE && styles.striped,
          )}
          {...getTestIdProps(`confroom-list-chip-${confroomName}`)}
        >
          {description}
        </span>
      ))}
    </span>
  );
}

function ConfroomsField({ isLoading, items }: { isLoading: boolean; items: readonly ChipItem[] }) {
  // Loading goes first, otherwise the prompt to specify a room would flash before the rooms
  // arrive.
  if (isLoading) return <Skeleton width="70%" height={32} borderRadius={16} />;
  return items.length > 0 ? <ConfroomList items={items} /> : formatMessage(messages.specifyConfroom);
}

const notLoaded = () => formatMessage(messages.notLoaded, { lsep: NEWLINE });

/** The row of the chosen rooms. A tap on it leads to where they are chosen. */
export function ConfroomsFormFieldController({ onOpen }: { onOpen: () => void }) {
  // Called for its effect alone, and before any early return, as are the other hooks here.
  useConfroomsFormSync();
  const [state] = useGlobalState(confroomsState);
  const { hasConfrooms } = useEventFormState().currentFormState;
  const { isConfroomsPlannerOpened } = useConfroomsPlanner();
  const chosen = useChosenRooms();
  // Whoever stands in the lift with the phone wants to know where to go.
  const booked = useBookedRooms().map((name) => ({
    uniqueId: name,
    confroomName: name,
    description: toShownLine(name),
  }));
  // The two lists are never mixed: one chosen room is enough to hide all the booked names.
  const items: readonly ChipItem[] = chosen.length > 0 ? chosen : booked;
  const isWaiting = useConfroomsLoadingFlag();
  const isOffline = useIsOffline();
  // Rooms that are known stay in sight, though nobody can tell whether they are free.
  const isCutOff = isWaiting && isOffline && chosen.length === 0;
  // Either the request failed, or it is still waiting without a network and there is nothing
  // chosen to show.
  const areMissing = state.isConfroomsLoadingError || isCutOff;
  // No skeleton while offline, where it might stay for long, nor when booked names can fill the
  // row.
  const isLoading = isWaiting && !isOffline && !areMissing && booked.length === 0;
  // Set by a tap on an empty row whose rooms are missing; only then does that row explain itself.
  const [isAskedFor, setIsAskedFor] = useState(false);
  // Reset while rendering, so the explanation is gone in the same pass in which the rooms turn up,
  // and a later failure starts silent again.
  if (isAskedFor && !areMissing) setIsAskedFor(false);

  // Failed recurrence dates replace the row even if rooms are known. Missing rooms do so only when
  // the event has some and not one can be named; an event without rooms keeps its ordinary prompt.
  if (state.isRecurrenceDatesLoadingError || (areMissing && hasConfrooms && items.length === 0)) {
    return (
      <FormField>
        <FormFieldError containerClassName={styles.problem}>{notLoaded()}</FormFieldError>
        {/* The form cannot be saved without them. */}
        {state.isRecurrenceDatesLoadingError && (
          <button type="button" className={styles.word} onClick={() => void retryRecurrenceDates()}>
            {formatMessage(messages.plannerRetry)}
          </button>
        )}
      </FormField>
    );
  }

  // Left out for a form that cannot be edited and while the planner is open.
  const partiallyFree =
    state.isFormEditable && !isConfroomsPlannerOpened
      ? getPartiallyFreeMessage(items.map(({ confroomStatus }) => confroomStatus))
      : null;
  // The answer to a tap takes precedence over the note about partly free rooms.
  const problem = isAskedFor ? notLoaded() : partiallyFree;
  // Booked rooms that arrive late would replace what was chosen meanwhile.
  const canOpen = !areMissing && !state.isConfroomsLoading && !state.isConfroomsEnabledLoading;
  const open = canOpen ? onOpen : undefined;
  // Only an empty row needs this: one that lists rooms already carries the same text as a hint
  // below. With booked names and no network, for example, the hint is shown and a tap does
  // nothing.
  const sayWhyNot = areMissing && items.length === 0 ? () => setIsAskedFor(true) : undefined;
  return (
    <FormField icon={<Icon24Door />} aria-busy={isLoading}>
      <EmptyClickableField
        id={CONFROOMS_LINE_ID}
        label={isLoading ? formatMessage(messages.plannerTitle) : undefined}
        onClick={state.isFormEditable ? (open ?? sayWhyNot) : undefined}
      >
        <ConfroomsField isLoading={isLoading} items={items} />
      </EmptyClickableField>
      {areMissing && items.length > 0 && (
        <FormFieldHint className={styles.problem}>{notLoaded()}</FormFieldHint>
      )}
      {problem && <FormFieldError containerClassName={styles.problem}>{problem}</FormFieldError>}
    </FormField>
  );
}
