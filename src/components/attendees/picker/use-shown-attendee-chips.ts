import { useEffect, useLayoutEffect, useMemo, useRef } from 'react';
import type { FormAttendee } from '@/components/form-model';
import { LoadState } from '@/config';
import { useLatestCallback } from '@/foundation/state/react';
import type { AttendeesSelectProps } from './attendees-select-props';

interface ShownChipsOptions {
  /** Absent while the list is expanded. */
  limit: number | undefined;
  /** Somebody is being added, or will be once the rest has loaded: its row stands at the end too. */
  followsEnd: boolean;
}

/** Which chips show. An expanded list loads its rest, and one that is being added to follows its end. */
export function useShownAttendeeChips(props: AttendeesSelectProps, { limit, followsEnd }: ShownChipsOptions) {
  const { organizer, selected, entityType, attendeesLoadingStatus: status } = props;
  const chips = useMemo((): readonly FormAttendee[] => {
    const shown = (organizer ? [organizer, ...selected] : selected).slice(0, limit);
    // Nobody answers a task.
    return entityType === 'task' ? shown.map((attendee) => ({ ...attendee, status: 'accepted' })) : shown;
  }, [organizer, selected, limit, entityType]);

  const isCut = limit !== undefined;
  const hasStatusRow = !isCut && (status === LoadState.PROCESS || status === LoadState.ERROR);
  const rowCount = chips.length + (hasStatusRow ? 1 : 0);

  const loadRest = useLatestCallback(() => props.onLoadLastAttendees?.());
  useEffect(() => {
    if (!isCut && status === LoadState.NEED_LOAD) loadRest();
  }, [isCut, status, loadRest]);

  const listRef = useRef<HTMLDivElement>(null);
  const previousRowCount = useRef(rowCount);
  useLayoutEffect(() => {
    const list = listRef.current;
    if (list && followsEnd && rowCount >= previousRowCount.current) list.scrollTop = list.scrollHeight;
    previousRowCount.current = rowCount;
  }, [rowCount, followsEnd]);

  return { chips, rowCount, listRef };
}
