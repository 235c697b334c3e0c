import { ConfroomStatus } from '@/booking/confroom-status';
import { useIsOffline } from '@/client/network';
import { FormField, FormFieldError } from '@/components/controls';
import { useConfroomsPlanner } from '@/components/form-services';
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
import { useConfroomsFormSync } from './use-confrooms-form-sync';
import { useConfroomsLoadingFlag } from './use-confrooms-loading-flag';

type ChipItem = ReturnType<typeof useConfroomChipItems>[number];

/** A room that could not be checked counts as taken. */
function useConfroomChipItems() {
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
  if (isLoading) return <Skeleton width="70%" height={32} borderRadius={16} />;
  return items.length > 0 ? <ConfroomList items={items} /> : formatMessage(messages.specifyConfroom);
}

/** The row of the chosen rooms. A tap on it leads to where they are chosen. */
export function ConfroomsFormFieldController({ onOpen }: { onOpen: () => void }) {
  useConfroomsFormSync();
  const [state] = useGlobalState(confroomsState);
  const { isConfroomsPlannerOpened } = useConfroomsPlanner();
  const items = useConfroomChipItems();
  const isWaiting = useConfroomsLoadingFlag();
  const isOffline = useIsOffline();
  const isLoading = isWaiting && !isOffline;
  // Rooms that are known stay in sight, though nobody can tell whether they are free.
  const isCutOff = isWaiting && isOffline && items.length === 0;

  if (state.isConfroomsLoadingError || state.isRecurrenceDatesLoadingError || isCutOff) {
    return (
      <FormField>
        <FormFieldError containerClassName={styles.problem}>
          {formatMessage(messages.notLoaded, { lsep: NEWLINE })}
        </FormFieldError>
        {/* The form cannot be saved without them. */}
        {state.isRecurrenceDatesLoadingError && (
          <button type="button" className={styles.word} onClick={() => void retryRecurrenceDates()}>
            {formatMessage(messages.plannerRetry)}
          </button>
        )}
      </FormField>
    );
  }

  const message =
    state.isFormEditable && !isConfroomsPlannerOpened
      ? getPartiallyFreeMessage(items.map(({ confroomStatus }) => confroomStatus))
      : null;
  // Booked rooms that arrive late would replace what was chosen meanwhile.
  const canOpen = state.isFormEditable && !state.isConfroomsLoading && !state.isConfroomsEnabledLoading;
  return (
    <FormField icon={<Icon24Door />} aria-busy={isLoading}>
      <EmptyClickableField
        id={CONFROOMS_LINE_ID}
        label={isLoading ? formatMessage(messages.plannerTitle) : undefined}
        onClick={canOpen ? onOpen : undefined}
      >
        <ConfroomsField isLoading={isLoading} items={items} />
      </EmptyClickableField>
      {message && <FormFieldError containerClassName={styles.problem}>{message}</FormFieldError>}
    </FormField>
  );
}
